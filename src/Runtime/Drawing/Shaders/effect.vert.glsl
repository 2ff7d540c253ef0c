layout(location = 0) in vec3 position;
layout(location = 1) in vec4 colorIn;
layout(location = 2) in vec3 shapeIn;
uniform mat4 view;
uniform vec3 eye;
out vec3 world, shape;
out vec4 color;

void main() {
    world = position;
    color = colorIn;
    shape = shapeIn;
    gl_Position = view * vec4(position, 1);
    vec4 nearer = view * vec4(mix(position, eye, 0.01), 1); // What lies on the ground mustn't flicker with it.
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
