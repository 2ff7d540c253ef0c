#include "sky.glsl"
#include "ground.glsl"
#include "screen.glsl"
in vec3 world, normal;
in vec4 color;
in vec2 textureAt;
in vec3 surface;
flat in vec4 paint;
out vec4 result;
uniform mat4 sunView;
uniform sampler2DShadow shadowMap;
uniform sampler2D diffuseMap, reflectionMap;
uniform vec4 diffusePlace;           // tiling and offset
uniform vec4 finish;                 // gloss, metal and glow of painted faces; waves
uniform float time;
uniform int hasShadows, hasDiffuse, hasReflection;

float sunlit(vec3 n) {
    if (hasShadows == 0) return 1.0;
    vec3 p = (sunView * vec4(world + n * 0.04, 1)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(p - 0.5), vec3(0.5)))) return 1.0;
    p.z -= 0.0002;
    if (!isRich) return texture(shadowMap, p);
    float sum = 0.0, texel = 1.0 / float(textureSize(shadowMap, 0).x);
    for (int i = 0; i < 9; i++) sum += texture(shadowMap, p + vec3(vec2(i % 3 - 1, i / 3 - 1) * texel, 0));
    return sum / 9.0;
}

vec3 mirrored(vec3 r, float gloss) {
    if (hasReflection > 0) {
        vec3 seen = textureLod(reflectionMap, vec2(atan(r.x, r.z) / 6.2832 + 0.5, acos(clamp(r.y, -1.0, 1.0)) / 3.1416), (1.0 - gloss) * 5.0).rgb;
        return hasReflection == 1 ? seen : toLight(seen);
    }
    return mix(earth * 0.5, sky(r), smoothstep(-0.08, 0.10, r.y)); // A crisp horizon makes paint and glass look polished.
}

/* Two trains of ripples that cross each other, seen less from afar. */
vec3 rippled(vec3 n, float waves) {
    vec2 p = world.xz * 0.9 + time * vec2(0.5, 0.23), q = world.zx * 2.3 + time * vec2(-0.41, 0.63);
    float here = noise(p) + noise(q) * 0.5, calm = exp(-length(world - eye) * 0.012);
    vec2 slope = vec2(noise(p + vec2(0.2, 0)) + noise(q + vec2(0, 0.5)) * 0.5 - here, noise(p + vec2(0, 0.2)) + noise(q + vec2(0.5, 0)) * 0.5 - here);
    return normalize(n - vec3(slope.x, 0, slope.y) * waves * (0.2 + calm));
}

void main() {
    int kind = surface.z < 0.0 && surface.z > -0.9 ? int(0.5 - surface.z * 10.0) : 0;
    float waves = kind == water ? 0.5 : finish.w;
    vec3 n = isRich && waves > 0.0 ? rippled(normalize(normal), waves) : normalize(normal), v = normalize(eye - world), r = reflect(-v, n);
    if (waves > 0.0) r = normalize(vec3(r.x, abs(r.y) + 0.1, r.z)); // Waves mirror the sky, never what is below them.
    float painted = max(surface.z, 0.0), shade = color.a, gloss = min(surface.x * mix(1.0, finish.x, painted), 1.0), facing = clamp(dot(n, v), 0.0, 1.0), lit = sunlit(n);
    vec3 coat = paint.rgb;
    if (hasDiffuse == 1) { // Where the picture is clear, the paint shows.
        vec4 picture = texture(diffuseMap, textureAt * diffusePlace.xy + diffusePlace.zw);
        coat = mix(coat, pow(picture.rgb, vec3(2.2)), picture.a);
    }
    vec3 own = color.rgb * mix(vec3(1), coat, painted);
    float metal = finish.y * painted;
    if (isRich && kind != water && (kind > 0 || n.y > 0.95 && gloss < 0.35)) {
        Ground ground = groundAt(kind, own, n, gloss, world, length(world - eye));
        own = ground.color;
        n = ground.normal;
        gloss = ground.gloss;
        r = reflect(-v, n);
    }

    vec3 ambient = mix(earth * 0.5, vec3(0.30, 0.42, 0.74), n.y * 0.5 + 0.5) * shade; // Shade darkens the sky's light only.
    ambient += 0.16 * painted * facing; // Paint keeps its colour in the shade: players see their cars from behind, often against the sun.
    vec3 light = own * (1.0 - 0.85 * metal) * (ambient + sunlight * max(dot(n, sun), 0.0) * lit);
    float fresnel = 0.04 + 0.96 * pow(1.0 - facing, 5.0);
    if (gloss > 0.12) { // Most of a picture is dull ground.
        light += mirrored(r, gloss) * mix(vec3(fresnel * 0.85 + 0.12), own, metal * 0.9) * gloss * gloss * shade;
        light += sunlight * lit * gloss * gloss * 1.6 * pow(max(dot(r, sun), 0.0), exp2(3.0 + 6.0 * gloss));
    }
    else if (isRich) light += sunlight * lit * 0.06 * pow(max(dot(r, sun), 0.0), 16.0); // Against the sun even asphalt shines.
    light += vec3(0.55, 0.65, 0.80) * 0.16 * pow(1.0 - facing, 3.0) * shade * (0.5 + 0.5 * n.y); // Lifts shapes off the background.
    light += own * (surface.y + finish.z * painted) * 4.0;
    vec4 air = fogAt(world);
    result = vec4(mix(light, air.rgb, air.a), surface.z < -0.9 ? 0.45 : paint.a); // Windows cover a part of the samples: no order, no second pass.
}
