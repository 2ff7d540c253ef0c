#include "motion.glsl"
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 textureIn;
layout(location = 5) in vec4 row0;
layout(location = 6) in vec4 row1;
layout(location = 7) in vec4 row2;
uniform mat4 view;

void main() {
    vec4 p = vec4(position, 1);
    gl_Position = view * vec4(moved(vec3(dot(row0, p), dot(row1, p), dot(row2, p)), textureIn.zw), 1);
}
