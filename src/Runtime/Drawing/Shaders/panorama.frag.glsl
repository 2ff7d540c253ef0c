// Fills the part of a panorama that a square picture shows.
in vec2 uv;
out vec4 result;
uniform sampler2D face;
uniform mat4 view;

void main() {
    float turn = (uv.x - 0.5) * 6.2832, height = uv.y * 3.1416;
    vec4 at = view * vec4(sin(turn) * sin(height), cos(height), cos(turn) * sin(height), 0);
    if (at.w <= 0.0 || max(abs(at.x), abs(at.y)) > at.w * 1.001) discard;
    result = textureLod(face, at.xy / at.w * 0.5 + 0.5, 0.0);
}
