#include "noise.glsl"
in vec3 shape;      // A place from -1 to 1, then the kind of shape with a seed behind the point.
in vec4 color;      // Already multiplied by what it covers: light that covers nothing glows.
in float distance;
out vec4 result;
uniform sampler2D nooks;

void main() {
    int kind = int(shape.z);
    float seed = fract(shape.z) * 50.0, r = length(shape.xy), cover, shade = 1.0;
    if (kind == 0) cover = pow(max(1.0 - r, 0.0), 1.5);                                 // Soft
    else if (kind == 1) {                                                              // Smoke: a lumpy ball, lighter above
        float lumps = isRich ? noise(shape.xy * 1.7 + seed) * 0.65 + noise(shape.xy * 4.1 + seed * 1.7) * 0.35 : 0.5;
        cover = smoothstep(0.0, isRich ? 0.45 : 0.9, 1.0 - r + (lumps - 0.55) * 0.9) * smoothstep(1.0, 0.8, r);
        shade = 0.72 + 0.28 * clamp(shape.y + lumps, -1.0, 1.0);
    }
    else if (kind == 2) cover = pow(max(1.0 - abs(shape.y), 0.0), 1.5) * smoothstep(1.0, 0.2, abs(shape.x)); // Spark
    else if (kind == 3) cover = step(abs(shape.x) + abs(shape.y) * 0.6, 0.9);          // Chip
    else if (kind == 4) cover = smoothstep(0.25, 0.0, abs(r - 0.72));                  // Ring
    else if (kind == 5) cover = smoothstep(1.0, 0.7, abs(shape.y));                    // Band
    else if (kind == 6) cover = smoothstep(1.0, 0.35, abs(shape.x)) * smoothstep(1.0, 0.45, abs(shape.y)); // Blob
    else {                                                                             // Star: uneven spikes, white inside
        float around = atan(shape.y, shape.x) + seed, spike = abs(fract(around * 1.7507) * 2.0 - 1.0); // Eleven of them.
        float edge = mix(0.34, 0.78 + 0.22 * sin(around * 3.0 + seed), spike * spike);
        cover = smoothstep(0.0, 0.05, edge - r);
        shade = 1.0 + 2.5 * smoothstep(0.16, 0.0, r - 0.62 * edge);
    }
    if (isRich && kind < 2) { // No hard edge where it touches something.
        float behind = texture(nooks, gl_FragCoord.xy / vec2(textureSize(nooks, 0))).g;
        cover *= clamp((behind - distance) * 2.5, 0.0, 1.0);
    }
    result = vec4(color.rgb * shade, color.a) * cover;
}
