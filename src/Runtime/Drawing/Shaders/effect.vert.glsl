#include "sky.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 colorIn;
layout(location = 2) in vec3 shapeIn;
uniform mat4 view;
out vec3 shape;
out vec4 color;
out float distance;

void main() {
    vec4 air = fogAt(position);
    color = vec4(mix(colorIn.rgb, air.rgb * colorIn.a, air.a), colorIn.a);
    shape = shapeIn;
    distance = length(position - eye);
    if (shapeIn.z < 2.0) color *= smoothstep(0.8, 7.5, distance); // Whoever drives through a cloud still sees his car and the road.
    gl_Position = view * vec4(position, 1);
    float lift = shapeIn.z < 7.0 ? 0.01 : 0.3; // What lies on the ground mustn't flicker with it. A star is seen over the car that rams.
    vec4 nearer = view * vec4(mix(position, eye, lift), 1);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
