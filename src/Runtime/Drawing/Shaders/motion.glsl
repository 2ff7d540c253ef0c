uniform float time;
uniform vec4 thrill;                 // where there is something to see, and how much of the excitement is left

/* Cloth in the wind, and people who jump. */
vec3 moved(vec3 world, vec2 motion) {
    if (motion.x == 0.0) return world;
    if (motion.x > 0.0) {
        float beat = time * 3.1 - motion.y * 6.2832, gust = 0.7 + 0.3 * sin(time * 0.6 + world.x * 0.04);
        return world + motion.x * gust * vec3(sin(beat), 0.3 * sin(beat * 2.0 + 1.0), cos(beat * 0.83));
    }
    float joy = 0.1 + thrill.w * exp(-distance(world.xz, thrill.xz) * 0.01);
    world.y -= motion.x * min(joy, 1.0) * abs(sin(time * (3.0 + motion.y) + motion.y * 20.0));
    return world;
}
