#include "sky.glsl"
#include "noise.glsl"
in vec2 uv;
out vec4 result;
uniform mat4 unproject;
uniform float clouds;

void main() {
    vec4 far = unproject * vec4(uv * 2.0 - 1.0, 1, 1);
    vec3 d = normalize(far.xyz / far.w - eye), c = sky(d);
    if (clouds > 0.0 && d.y > 0.0) {
        vec2 p = d.xz / (d.y + 0.12) * 1.3;
        float cloud = noise(p) * 0.55 + noise(p * 2.1 + 3.0) * 0.28 + noise(p * 4.3 + 7.0) * 0.17;
        c = mix(c, vec3(1.15, 1.08, 0.98), smoothstep(0.50, 0.72, cloud) * clouds * smoothstep(0.02, 0.25, d.y));
    }
    result = vec4(c + sunlight * 3.0 * smoothstep(0.9994, 0.9998, dot(d, sun)), 1);
}
