// What the eye makes of the light of a scene, and back: how much light looks like a colour of the screen.
const float exposure = 0.62, saturation = 1.20;
const vec3 brightness = vec3(0.2126, 0.7152, 0.0722);

vec3 toScreen(vec3 light) {
    vec3 x = light * exposure;
    x = clamp((x * (2.51 * x + 0.03)) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    return pow(max(mix(vec3(dot(x, brightness)), x, saturation), 0.0), vec3(1.0 / 2.2));
}

vec3 toLight(vec3 screen) {
    vec3 y = pow(screen, vec3(2.2));
    y = clamp(mix(vec3(dot(y, brightness)), y, 1.0 / saturation), 0.0, 0.99);
    vec3 a = 2.51 - 2.43 * y, b = 0.03 - 0.59 * y;
    return (sqrt(b * b + 0.56 * a * y) - b) / (2.0 * a) / exposure;
}
