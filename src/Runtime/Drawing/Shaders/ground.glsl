// What the ground is made of, seen from near: its colour and gloss, and how uneven it is.
#include "noise.glsl"
const int sand = 1, soil = 2, grass = 3, tread = 4, rock = 5, leaves = 6, water = 7; // As in ModelFile; 0 is asphalt, concrete and all that is painted.

struct Ground { vec3 color, normal; float gloss; };

/* Uneven and gritty; what is painted on it has come off in places. */
vec3 worn(vec3 own, vec2 at, float near, float patches) {
    float grit = noise(at * 31.0) * 0.6 + noise(at * 67.0) * 0.4;
    float most = max(own.r, max(own.g, own.b)), least = min(own.r, min(own.g, own.b));
    float coat = max(smoothstep(0.25, 0.6, most), smoothstep(0.35, 0.55, 1.0 - least / most) * 0.7), rubbed = smoothstep(0.52, 0.70, patches * 0.55 + grit * 0.45 * near + 0.22 * (1.0 - near));
    own = mix(own, vec3(0.09, 0.10, 0.12), coat * rubbed * 0.75);
    return own * (1.0 + (patches - 0.5) * 0.25 + (grit - 0.5) * near * 0.3);
}

/* The wind has left ripples, and pebbles where it took the sand away. */
void makeSand(inout Ground ground, vec2 at, float near, float patches) {
    float drift = noise(at * 0.06), phase = (at.x * 0.8 + at.y * 0.6) * 4.2 + noise(at * 0.23) * 9.0, ripples = smoothstep(0.35, 0.7, drift) * near;
    float pebbles = smoothstep(0.80, 0.88, noise(at * 5.3)) * smoothstep(0.6, 0.3, drift) * near;
    ground.normal = normalize(ground.normal + vec3(0.8, 0, 0.6) * cos(phase) * 0.22 * ripples);
    ground.color *= mix(vec3(0.80, 0.72, 0.64), vec3(1.10, 1.08, 1.04), drift * 0.55 + patches * 0.45) * (1.0 + 0.10 * sin(phase) * ripples + (noise(at * 23.0) - 0.5) * 0.16 * near);
    ground.color = mix(ground.color, vec3(0.30, 0.19, 0.12) * (0.7 + 0.6 * noise(at * 2.1)), pebbles * 0.8);
}

/* Churned by wheels, with stones in it; the hollows are wet. */
void makeSoil(inout Ground ground, vec2 at, float near, float patches) {
    float clods = noise(at * 3.1) * 0.5 + noise(at * 8.7) * 0.3 + noise(at * 21.0) * 0.2, grit = noise(at * 43.0), stones = smoothstep(0.80, 0.88, noise(at * 13.0 + 40.0)) * near;
    float wet = smoothstep(0.42, 0.24, patches + (clods - 0.5) * 0.25);
    clods = mix(clods, smoothstep(0.38, 0.60, clods) * 0.6 + 0.2, 0.6 * near) + (grit - 0.5) * 0.3 * near; // Lumps have edges.
    ground.normal = normalize(ground.normal + vec3(noise(at * 5.0 + 9.0) - 0.5, 0, noise(at * 5.0 + 77.0) - 0.5) * 0.5 * near * (1.0 - wet));
    ground.color *= mix(1.0, 0.62 + 0.72 * clods, 0.35 + 0.65 * near) * (0.82 + 0.36 * patches) * mix(vec3(1), vec3(0.55, 0.52, 0.52), wet);
    ground.color = mix(ground.color, vec3(0.15, 0.12, 0.10) * (0.4 + noise(at * 1.7)), stones * 0.6);
    ground.gloss = mix(ground.gloss, 0.55, wet);
}

/* Mown in lanes, with tufts, and clover here and there. */
void makeGrass(inout Ground ground, vec2 at, float near, float patches) {
    float lane = smoothstep(-0.15, 0.15, sin(at.x * 0.42 + at.y * 0.16)), blades = noise(at * vec2(19.0, 23.0)) * 0.6 + noise(at * 47.0) * 0.4;
    ground.color *= mix(vec3(0.66, 0.82, 0.66), vec3(0.98, 1.02, 0.96), patches) * (0.84 + 0.30 * lane) * (1.0 + (blades - 0.5) * 0.7 * near);
    ground.color = mix(ground.color, ground.color * vec3(0.62, 0.86, 0.72), smoothstep(0.62, 0.72, noise(at * 0.37 + 31.0)) * 0.6);
}

/* Riveted sheets of steel with a raised pattern, which wheels have polished, and rust at the seams. */
void makeTread(inout Ground ground, vec2 at, float near, float patches) {
    vec2 sheet = at / vec2(3.0, 6.0);
    sheet.y += 0.5 * mod(floor(sheet.x), 2.0);
    vec2 inside = abs(fract(sheet) - 0.5) * vec2(3.0, 6.0), edge = vec2(1.5, 3.0) - inside;
    float side = min(edge.x, edge.y), tone = hash(floor(sheet));
    vec2 stud = at * 5.5;
    float turned = mod(floor(stud.x) + floor(stud.y), 2.0);
    stud = fract(stud) - 0.5;
    stud = turned > 0.5 ? stud : stud.yx;
    float raised = smoothstep(0.16, 0.08, abs(stud.x)) * smoothstep(0.46, 0.36, abs(stud.y)) * near * near * smoothstep(0.1, 0.14, side);
    float rust = smoothstep(0.55, 0.75, noise(at * 1.3) * 0.55 + noise(at * 7.0) * 0.25 + 0.30 * exp(-side * 3.0)), seam = smoothstep(0.05, 0.025, side) * (0.35 + 0.65 * near);
    ground.normal = normalize(ground.normal + vec3(stud.x, 0, stud.y) * raised * 0.5);
    ground.color *= (0.80 + 0.34 * tone) * (1.0 + (patches - 0.5) * 0.3 + raised * 0.35 - seam * 0.75);
    ground.color = mix(ground.color, vec3(0.26, 0.11, 0.05) * (0.7 + 0.6 * noise(at * 11.0)), rust * 0.65);
    ground.gloss = mix(ground.gloss * (0.85 + 0.5 * patches), 0.05, max(rust, seam));
}

/* Layers of stone, cracked from above. */
void makeRock(inout Ground ground, vec3 world, float near) {
    float along = dot(world.xz, normalize(vec2(-ground.normal.z, ground.normal.x) + 1e-4)), layer = world.y * 1.3 + noise(world.xz * 0.08) * 2.5;
    float bands = noise(vec2(layer * 1.1, 3.0)) * 0.6 + noise(vec2(layer * 4.3, along * 0.15)) * 0.4, cracks = smoothstep(0.12, 0.02, abs(noise(vec2(along * 0.55, world.y * 0.12)) - 0.5));
    ground.color *= (0.62 + 0.76 * bands) * (1.0 - 0.35 * cracks) * (1.0 + (noise(vec2(along, world.y) * 6.0) - 0.5) * 0.25 * near);
}

/* Clumps of them, each turned its own way. */
void makeLeaves(inout Ground ground, vec3 world, float near) {
    vec2 at = vec2(world.x + world.y * 0.6, world.z - world.y * 0.8);
    float clumps = noise(at * 1.7), single = noise(at * 6.5);
    ground.normal = normalize(ground.normal + (vec3(clumps, noise(at * 1.7 + 50.0), single) - 0.5) * 1.1);
    ground.color *= (0.55 + 0.6 * clumps + 0.35 * single * (0.3 + 0.7 * near)) * mix(vec3(0.85, 0.95, 0.9), vec3(1.2, 1.08, 0.8), noise(world.xz * 0.09));
}

Ground groundAt(int kind, vec3 color, vec3 normal, float gloss, vec3 world, float distance) {
    Ground ground = Ground(color, normal, gloss);
    vec2 at = world.xz;
    float near = exp(-distance * 0.035), patches = noise(at * 0.13) * 0.6 + noise(at * 0.9) * 0.4;
    if (kind == sand) makeSand(ground, at, near, patches);
    else if (kind == soil) makeSoil(ground, at, near, patches);
    else if (kind == grass) makeGrass(ground, at, near, patches);
    else if (kind == tread) makeTread(ground, at, near, patches);
    else if (kind == rock) makeRock(ground, world, near);
    else if (kind == leaves) makeLeaves(ground, world, near);
    else ground.color = worn(color, at, near, patches);
    return ground;
}
