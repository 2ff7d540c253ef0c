"""The driver of inside.py, whole, upright and in eleven limbs, which hang together by the joints that are their origins.
Overalls and helmet are white: the game gives them the colours of the figure at the wheel.  A dummy wears stripes instead."""
from kit import *

SHOULDER, ELBOW, HIP, KNEE = (0.265, 0, 1.33), (0.265, 0, 1.05), (0.105, 0, 0.86), (0.105, 0, 0.46)


def stripes(part, width=0.085):
    """Slants across the overalls, as one marks what is there to be hit."""
    slant = Vector((1, 0, 1)).normalized()
    for k in range(40):
        bmesh.ops.bisect_plane(part.bm, geom=[*part.bm.verts, *part.bm.edges, *part.bm.faces], dist=0.002, plane_co=slant * width * (k - 5), plane_no=slant)
    for face in part.bm.faces:
        if face.material_index == INDEX['Coat']: paint([face], ('Black', 'Hazard')[int(face.calc_center_median().dot(slant) // width) % 2])


def figure(name, dress=lambda part: None):
    start()
    limbs = []

    def limb(name, joint):
        made = Part(name)
        limbs.append((made, Vector(joint)))
        return made

    torso = limb('SpineBone', (0, 0, 0.90))
    torso.loft([[(x * w, y * d + 0.01, z) for x, y in ((1, -0.6), (1, 0.6), (0.6, 1), (-0.6, 1), (-1, 0.6), (-1, -0.6), (-0.6, -1), (0.6, -1))]
                for w, d, z in ((0.175, 0.11, 0.82), (0.185, 0.125, 0.92), (0.17, 0.115, 1.02), (0.215, 0.135, 1.24), (0.205, 0.12, 1.36), (0.11, 0.08, 1.42))], 'Coat', bevel=0.02, angle=15)
    torso.box((0.372, 0.262, 0.055), (0, 0.01, 0.94), 'Black', 0.012).box((0.07, 0.02, 0.05), (0, 0.145, 0.94), 'Brass', 0.008)
    torso.box((0.014, 0.012, 0.38), (0, 0.137, 1.17), 'Brass', 0.004, (-3, 0, 0)).box((0.09, 0.012, 0.07), (0.10, 0.146, 1.25), 'White', 0.005, (-2, 0, 0))
    torso.box((0.26, 0.02, 0.22), (0, -0.122, 1.20), 'White', 0.008, (3, 0, 0))
    torso.letters('10', 0.15, (0, -0.136, 1.20), 'Black', 0.006, (87, 0, 0))

    limb('Neck', (0, 0, 1.42)).lathe([(0.075, 0), (0.085, 0.02), (0.085, 0.055), (0.06, 0.08), (0, 0.08)], (0, 0, 1.40), 'Hazard', 12, 'z')

    head = limb('Head', (0, 0, 1.48)).lathe([(0, 0), (0.10, 0.01), (0.155, 0.08), (0.165, 0.17), (0.12, 0.26), (0.05, 0.295), (0, 0.30)], (0, 0, 1.46), 'Coat', 20, 'z')
    head.box((0.27, 0.08, 0.105), (0, 0.125, 1.60), 'Black', 0.035).box((0.20, 0.06, 0.05), (0, 0.13, 1.505), 'Coat', 0.02)
    head.box((0.22, 0.07, 0.018), (0, 0.17, 1.668), 'Black', 0.007, (-14, 0, 0))

    for side, letter in ((1, 'r'), (-1, 'l')):
        def at(joint): return (side * joint[0], *joint[1:])
        x = side * SHOULDER[0]
        arm = limb('UpperArm.' + letter, at(SHOULDER)).lathe([(0, 0.06), (0.05, 0.045), (0.068, 0), (0.06, -0.12), (0.054, -0.27), (0.04, -0.31), (0, -0.32)], (x, 0, 1.33), 'Coat', 12, 'z')
        arm.lathe([(0.066, -0.012), (0.066, 0.012)], (x, 0, 1.23), 'White', 12, 'z')
        fore = limb('LowerArm.' + letter, at(ELBOW)).lathe([(0, 0.045), (0.042, 0.03), (0.055, 0), (0.05, -0.17), (0, -0.18)], (x, 0, 1.05), 'Coat', 12, 'z')
        fore.lathe([(0.045, 0), (0.064, -0.01), (0.06, -0.06), (0.05, -0.075)], (x, 0, 0.905), 'Black', 12, 'z')
        fore.box((0.07, 0.095, 0.12), (x, 0.005, 0.79), 'Black', 0.03).box((0.035, 0.035, 0.07), (x - side * 0.02, 0.055, 0.82), 'Black', 0.014, (-20, 0, 0))
        x = side * HIP[0]
        leg = limb('UpperLeg.' + letter, at(HIP)).lathe([(0, 0.08), (0.075, 0.05), (0.095, 0), (0.085, -0.2), (0.072, -0.39), (0.05, -0.44), (0, -0.45)], (x, 0, 0.86), 'Coat', 12, 'z')
        leg.box((0.02, 0.12, 0.13), (x + side * 0.088, 0.01, 0.68), 'Coat', 0.008)
        shin = limb('LowerLeg.' + letter, at(KNEE)).lathe([(0, 0.06), (0.05, 0.045), (0.074, 0), (0.068, -0.2), (0.075, -0.29), (0, -0.30)], (x, 0, 0.46), 'Coat', 12, 'z')
        shin.box((0.11, 0.03, 0.13), (x, 0.067, 0.46), 'Black', 0.02)
        shin.lathe([(0.06, 0.16), (0.078, 0.15), (0.074, 0.03), (0, 0.03)], (x, 0, 0.05), 'Black', 12, 'z').box((0.13, 0.27, 0.10), (x, 0.045, 0.06), 'Black', 0.035).box((0.14, 0.285, 0.03), (x, 0.045, 0.016), 'White', 0.01)

    objects = []
    for part, joint in limbs:
        dress(part)
        bmesh.ops.translate(part.bm, vec=-joint, verts=part.bm.verts)
        objects.append(finish(part))
        objects[-1].location = joint
    bpy.context.view_layer.update()
    bake_shade(objects, 0.4, ground=False)
    write('Characters/' + name)


figure('Driver')
figure('Dummy', stripes)
