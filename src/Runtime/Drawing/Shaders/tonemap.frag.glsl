#include "screen.glsl"
in vec2 uv;
out vec4 color;
uniform sampler2D hdr;

void main() {
    vec4 scene = texture(hdr, uv);
    float corners = 1.0 - 0.17 * pow(length(uv - 0.5) * 1.25, 3.0);
    color = vec4(toScreen(scene.rgb) * corners, scene.a);
}
