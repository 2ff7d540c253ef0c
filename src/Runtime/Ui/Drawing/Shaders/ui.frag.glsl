// kind: what it is, how it is filled, how much of it, and the slant or the start of the filled part.
// edge: the border's width, the softness, the mask and the length of a stripe.
in vec2 p, uv, at;
flat in vec2 size;
flat in vec4 corners, edge, kind, top, bottom, line, lineBottom;
uniform sampler2D atlas, picture, glass;
uniform vec2 screen;
uniform float isInScene;
out vec4 result;

#include "screen.glsl"

struct Mask { vec4 axes, place, corners, outer; };
layout(std140) uniform Masks { Mask masks[128]; };

// The distance to the edge of a plate, negative inside. Corners go clockwise from the top left: positive round, negative cut.
float plate(vec2 p, vec2 size, vec4 corners) {
    vec2 q = abs(p) - size, side = p.x < 0.0 ? corners.xw : corners.yz;
    float c = p.y < 0.0 ? side.x : side.y;
    if (c < 0.0) return max(max(q.x, q.y), (q.x + q.y - c) * 0.7071);
    return length(max(q + c, 0.0)) + min(max(q.x + c, q.y + c), 0.0) - c;
}

// The same for the filled part.
float filled() {
    vec2 end = (2.0 * kind.z - 1.0) * (size + vec2(size.y * kind.w, 0));
    if (kind.y == 1.0) return p.x + p.y * kind.w - end.x;
    if (kind.y == 2.0) return -p.x - p.y * kind.w - end.x;
    if (kind.y == 3.0) return -p.y - end.y;
    if (kind.y == 4.0) return p.y - end.y;
    float turn = fract(atan(-p.x, p.y) / 6.2832 + 0.5 - kind.w), amount = kind.z;
    if (kind.y == 6.0) turn = 1.0 - turn;
    if (amount >= 1.0) return -1e4;
    return (turn < amount ? max(turn - amount, -turn) : min(turn - amount, 1.0 - turn)) * 6.2832 * length(p);
}

float unmasked(float pixel) {
    float seen = 1.0;
    for (int i = int(edge.z) - 1; i >= 0; i = int(masks[i].outer.x) - 1) {
        vec2 way = at - masks[i].place.xy;
        vec2 inside = masks[i].axes.xy * way.x + masks[i].axes.zw * way.y;
        seen *= clamp(0.5 - plate(inside, masks[i].place.zw, masks[i].corners) / pixel, 0.0, 1.0);
    }
    return seen;
}

// Four soft samples hide the pixels of the small picture.
vec3 behind() {
    vec2 uv = gl_FragCoord.xy / screen, step = 0.5 / vec2(textureSize(glass, 0));
    return (texture(glass, uv + step).rgb + texture(glass, uv - step).rgb
          + texture(glass, uv + step * vec2(1, -1)).rgb + texture(glass, uv - step * vec2(1, -1)).rgb) * 0.25;
}

void show(vec4 color) {
    if (isInScene > 0.0) color.rgb = toLight(color.rgb);
    result = vec4(color.rgb * color.a, color.a);
}

void main() {
    float pixel = max(length(dFdx(at)), length(dFdy(at)));
    float down = clamp(p.y / size.y * 0.5 + 0.5, 0.0, 1.0);
    float seen = unmasked(pixel);
    if (kind.y > 0.0) seen *= clamp(0.5 - filled() / pixel, 0.0, 1.0);
    vec4 color = mix(top, bottom, down);
    if (kind.x == 1.0) { show(vec4(color.rgb, color.a * seen * texture(atlas, uv).r)); return; }
    if (kind.x == 2.0) {
        float wave = abs(fract((p.x + p.y) / edge.w) - 0.5) * edge.w;
        color = mix(top, bottom, clamp((wave - edge.w * 0.25) * 0.7071 + 0.5, 0.0, 1.0));
    }
    if (kind.x == 3.0) color *= texture(picture, uv);
    if (kind.x == 4.0) color = vec4(mix(behind(), color.rgb, color.a), edge.w); // Its clearness shows what is behind.
    float d = plate(p, size, corners);
    if (edge.x > 0.0) {
        vec4 border = mix(line, lineBottom, down);
        float t = clamp(d / pixel + edge.x + 0.5, 0.0, 1.0) * border.a;
        float a = mix(color.a, 1.0, t);
        color = vec4(mix(color.rgb * color.a, border.rgb, t) / max(a, 0.001), a);
    }
    color.a *= seen * (edge.y > 0.0 ? smoothstep(edge.y, -edge.y, d) : clamp(0.5 - d / pixel, 0.0, 1.0));
    show(color);
}
