// The light of the sky in any direction: for the background, the fog and what paint reflects.
uniform vec3 eye, sun, sunlight, zenith, horizon, earth;
uniform float haze;

vec3 sky(vec3 d) {
    vec3 c = mix(horizon, zenith, sqrt(clamp(d.y, 0.0, 1.0)));
    return mix(c, sunlight * vec3(0.50, 0.45, 0.34), 0.75 * pow(max(dot(d, sun), 0.0), 7.0)); // Golden, not grey, towards the sun.
}

// The colour of the air before a place, and how much of it there is.
vec4 fogAt(vec3 world) {
    vec3 d = world - eye;
    return vec4(sky(normalize(vec3(d.x, abs(d.y) * 0.3, d.z))), 1.0 - exp(-pow(length(d) * haze, 1.8)));
}
