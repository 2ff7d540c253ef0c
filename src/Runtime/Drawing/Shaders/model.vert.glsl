#include "motion.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normalIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in vec4 textureIn;      // place in the picture, motion
layout(location = 4) in vec3 surfaceIn;
layout(location = 5) in vec4 row0;   // of the matrix that places this copy in the world
layout(location = 6) in vec4 row1;
layout(location = 7) in vec4 row2;
layout(location = 8) in vec4 paintIn;
uniform mat4 view;
out vec3 world, normal;
out vec4 color;
out vec2 textureAt;
out vec3 surface;
flat out vec4 paint;

void main() {
    vec4 p = vec4(position, 1);
    world = vec3(dot(row0, p), dot(row1, p), dot(row2, p));
    world = moved(world, textureIn.zw);
    normal = vec3(dot(cross(row1.xyz, row2.xyz), normalIn), dot(cross(row2.xyz, row0.xyz), normalIn), dot(cross(row0.xyz, row1.xyz), normalIn));
    color = colorIn;
    textureAt = textureIn.xy;
    surface = surfaceIn;
    paint = paintIn;
    gl_Position = view * vec4(world, 1);
    if (!isRich && surface.z < -0.9) gl_Position = vec4(2, 2, 2, 1); // Only several samples a pixel make windows clear: without them they stay open.
}
