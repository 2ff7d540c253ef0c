#include "screen.glsl"
in vec2 uv;
out vec4 color;
uniform sampler2D hdr;

/* What is much brighter than paper in the sun spills over its edges: not bright red paint. Smaller pictures are wider blurs. */
vec3 spill() {
    vec3 sum = vec3(0);
    for (int level = 2; level < 6; level++) {
        vec2 pixel = 0.75 / vec2(textureSize(hdr, level));
        for (int i = 0; i < 4; i++) {
            vec3 light = textureLod(hdr, uv + pixel * vec2((i & 1) * 2 - 1, (i & 2) - 1), float(level)).rgb;
            sum += light * max(1.0 - 1.7 / max(dot(light, brightness), 0.01), 0.0);
        }
    }
    return sum / 16.0;
}

void main() {
    vec4 scene = textureLod(hdr, uv, 0.0);
    if (isRich) scene.rgb += spill() * 0.35;
    float corners = 1.0 - 0.17 * pow(length(uv - 0.5) * 1.25, 3.0);
    color = vec4(toScreen(scene.rgb) * corners, scene.a);
}
