in vec4 color;
flat in vec4 paint;
out vec4 result;

void main() { result = vec4(vec3(mix(1.0, color.a, 0.9 * paint.a)), 1); }
