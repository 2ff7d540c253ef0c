#include "sky.glsl"
#include "noise.glsl"
in vec2 uv;
out vec4 result;
uniform mat4 unproject;
uniform float clouds, time;

float cloudAt(vec2 p) {
    float sum = 0.0, part = 0.52;
    for (int i = 0; i < 5; i++, part *= 0.5, p = p * 2.13 + vec2(3.1, 7.7)) sum += noise(p) * part;
    return sum;
}

void main() {
    vec4 far = unproject * vec4(uv * 2.0 - 1.0, 1, 1);
    vec3 d = normalize(far.xyz / far.w - eye), c = sky(d);
    if (isRich && clouds > 0.0 && d.y > 0.0) {
        vec2 p = d.xz / (d.y + 0.16) * 1.1 + vec2(1.7, 0.4) + time * vec2(0.012, 0.005); // the wind
        float here = cloudAt(p), towardsSun = cloudAt(p + sun.xz * 0.22);
        float cover = smoothstep(0.49, 0.55, here) * smoothstep(0.03, 0.20, d.y);
        vec3 shaded = mix(vec3(0.72, 0.78, 0.92), horizon, 0.5), bright = 2.1 * mix(vec3(1), sunlight / max(sunlight.r, 0.01), 0.5);
        vec3 lit = mix(shaded, bright, clamp(0.62 + (here - towardsSun) * 3.2, 0.0, 1.0)); // Darker where there is more cloud before the sun.
        c = mix(c, lit, cover * clouds);
    }
    result = vec4(c + sunlight * 3.0 * smoothstep(0.9994, 0.9998, dot(d, sun)), 1);
}
