"""Modelling kit for the model scripts.  ../build.py runs them inside Blender.

Space while modelling: +X right, +Y forward, +Z up, metres.  A Part is one mesh and one node of the written file.
"""
import math, os
import bmesh, bpy
from mathutils import Matrix, Vector
from mathutils.bvhtree import BVHTree
import glb

RESOURCES = os.path.join(os.path.dirname(__file__), '../../resources')

# name: (sRGB colour, gloss, glow).  "Paint" is white: the game multiplies it with the player's colour; "Back" is the same paint behind a panel,
# "Coat" that of things which nobody polishes: cloth, rubber, walls.
PALETTE = {
    'Paint': ('ffffff', 0.85, 0), 'White': ('e9e2d0', 0.6, 0), 'Black': ('23252b', 0.45, 0), 'Grey': ('5b5e64', 0.3, 0),
    'Rubber': ('2b2a2c', 0.1, 0), 'Glass': ('182430', 1, 0), 'Window': ('182430', 1, 0), 'Pane': ('44606f', 0.9, 0), 'Steel': ('8d9299', 0.7, 0), 'Deck': ('71767d', 0.3, 0), 'Chrome': ('c9cdd2', 1, 0), 'Brass': ('d09a3c', 0.85, 0),
    'Gap': ('101114', 0, 0), 'Cloth': ('8d8378', 0.05, 0), 'Leather': ('a8623a', 0.3, 0), 'Inside': ('44464d', 0.2, 0), 'Back': ('989898', 0.3, 0), 'Coat': ('ffffff', 0.3, 0),
    'Lamp': ('fff0c8', 0.9, 0.8), 'TailLamp': ('e01a14', 0.9, 0.35), 'Amber': ('ff9a1c', 0.8, 0.25),
    'Red': ('c93a26', 0.35, 0), 'Orange': ('e2702a', 0.35, 0), 'Hazard': ('f2b01e', 0.3, 0), 'Teal': ('3f9a8c', 0.35, 0),
    'Blue': ('2f6f8f', 0.35, 0), 'Wood': ('b98a55', 0.1, 0), 'Plank': ('8a5a32', 0.45, 0), 'Crust': ('d2a15e', 0.3, 0), 'Rust': ('9a4f2c', 0.1, 0), 'RustDark': ('6b3a26', 0.1, 0),
    'Concrete': ('a39c90', 0.1, 0), 'ConcreteDark': ('7d776f', 0.1, 0),
    'Cladding': ('55707a', 0.3, 0), 'CladdingDark': ('435a64', 0.3, 0),
    'Asphalt': ('545861', 0.08, 0), 'Joint': ('383b42', 0, 0), 'Skid': ('3a3d44', 0.15, 0), 'Mended': ('41454d', 0.1, 0), 'MendedPale': ('5a5e68', 0.06, 0),
    'Damp': ('464a53', 0.3, 0), 'Puddle': ('4a4d50', 0.98, 0), 'Oil': ('35333a', 0.8, 0), 'Line': ('e6dfd0', 0.1, 0), 'LineYellow': ('f0ae1c', 0.1, 0),
    'Dust': ('b07a55', 0.05, 0), 'DustPale': ('bd8d68', 0.05, 0), 'DustDark': ('96623f', 0.05, 0), 'Rut': ('7d5436', 0.05, 0), 'Rock': ('a5673f', 0.05, 0), 'RockPale': ('bd8355', 0.05, 0), 'RockDark': ('7d4c33', 0.05, 0),
    'Mud': ('6f6152', 0.12, 0), 'MudDark': ('574b40', 0.2, 0), 'Gravel': ('8b8378', 0.05, 0), 'Plate': ('5f666e', 0.45, 0), 'Sea': ('1d5563', 0.95, 0), 'Grass': ('5a7d3b', 0.03, 0),
    'Court': ('40666b', 0.1, 0), 'BayRed': ('69504b', 0.1, 0), 'BayYellow': ('796a4e', 0.1, 0), 'BayBlue': ('4b5f78', 0.1, 0), 'BayGreen': ('586b52', 0.1, 0), 'Leaf': ('6d8a45', 0, 0), 'LeafDark': ('4f6b3a', 0, 0), 'Hill': ('7f8f68', 0, 0),
}
INDEX = {name: n for n, name in enumerate(PALETTE)}
MATERIALS = {'Paint': 'Paint', 'Back': 'Paint', 'Coat': 'Paint', 'Window': 'Glass', 'Dust': 'Sand', 'DustPale': 'Sand', 'DustDark': 'Sand', 'Mud': 'Soil', 'MudDark': 'Soil', 'Gravel': 'Soil',
             'Grass': 'Grass', 'Plate': 'Tread', 'Deck': 'Tread', 'Rock': 'Rock', 'RockPale': 'Rock', 'RockDark': 'Rock',
             'Leaf': 'Leaves', 'LeafDark': 'Leaves', 'Sea': 'Water'}
# All others are 'Solid'.  One looks through windows, but not through the glass of scenery; the materials of the ground have a grain.
SIDES = ((1, 'R'), (-1, 'L'))
VIEWS = {'side': (1, 2, 0), 'top': (0, 1, 2), 'front': (0, 2, 1)}  # axes that run across, up and into the view


class Part:
    """A mesh under construction.  Until finish(), a face's material_index is its place in the palette.
    extras become the node's custom properties; breakable=True puts the node's origin in the middle of the part.
    moves tells for a point how it moves by itself: metres in the wind, or below 0 of somebody who jumps, and when, from 0 to 1."""

    moves = None

    def __init__(self, name, **extras):
        self.name, self.extras, self.bm = name, extras, bmesh.new()

    # ---- solids ----------------------------------------------------------------------------------------------------

    def add(self, bm, colour=None, bevel=0, segments=2, at=(0, 0, 0), turn=(0, 0, 0), angle=25):
        """Merges a solid into the part: edges sharper than angle bevelled, turned (degrees about X, Y, Z), moved."""
        if colour: paint(bm.faces, colour)
        bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
        if bm.calc_volume(signed=True) < 0: bmesh.ops.reverse_faces(bm, faces=bm.faces)  # open shells may be inside out
        if bevel:
            edges = [e for e in bm.edges if len(e.link_faces) == 2 and e.calc_face_angle(0) > math.radians(angle)]
            bmesh.ops.bevel(bm, geom=edges, offset=bevel, offset_type='OFFSET', segments=segments, profile=0.6,
                            affect='EDGES', clamp_overlap=True, loop_slide=True, material=-1)
            bmesh.ops.remove_doubles(bm, verts=bm.verts, dist=1e-4)
        x, y, z = (Matrix.Rotation(math.radians(a), 4, axis) for a, axis in zip(turn, 'XYZ'))
        bm.transform(Matrix.Translation(at) @ z @ y @ x)
        return self.join(bm)

    def join(self, bm):
        mesh = bpy.data.meshes.new('join')
        bm.to_mesh(mesh)
        bm.free()
        self.bm.from_mesh(mesh)
        bpy.data.meshes.remove(mesh)
        return self

    def box(self, size, at, colour, bevel=0.02, turn=(0, 0, 0), segments=2, taper=(1, 1)):
        """A box round the point `at`; taper shrinks its top along x and y."""
        bm = bmesh.new()
        bmesh.ops.create_cube(bm, size=1)
        for v in bm.verts:
            if v.co.z > 0: v.co = (v.co.x * taper[0], v.co.y * taper[1], v.co.z)
            v.co *= Vector(size)
        return self.add(bm, colour, min(bevel, min(size) * 0.4), segments, at, turn)

    def loft(self, rings, colour, bevel=0, segments=2, angle=25, closed=True):
        """A skin over rings of points, all of one length; open rings give a sheet."""
        bm = bmesh.new()
        rings = [[bm.verts.new(p) for p in ring] for ring in rings]
        for a, b in zip(rings, rings[1:]):
            for i in range(-1 if closed else 0, len(a) - 1): bm.faces.new((a[i], a[i + 1], b[i + 1], b[i]))
        if closed:
            for end in (rings[0], rings[-1]): bm.faces.new(end)
        return self.add(bm, colour, bevel, segments, angle=angle)

    def prism(self, outline, width, colour, bevel=0.02, x=0, segments=2):
        """An outline of (y, z) points, seen from the side, given a width."""
        return self.loft([[(x + side * width / 2, y, z) for y, z in outline] for side in (-1, 1)], colour, bevel, segments)

    def lathe(self, profile, at, colour, count=24, axis='x', bevel=0, colours=None, arc=(0, 360), turn=(0, 0, 0)):
        """Turns a profile of (radius, distance along the axis) points; colours gives one for each span of it."""
        bm, full, rings = bmesh.new(), arc[1] - arc[0] == 360, []
        for step in range(count + (not full)):
            angle = math.radians(arc[0] + (arc[1] - arc[0]) * step / count)
            c, s = math.cos(angle), math.sin(angle)
            place = {'x': lambda r, h: (h, r * c, r * s), 'y': lambda r, h: (r * c, h, r * s), 'z': lambda r, h: (r * c, r * s, h)}[axis]
            rings.append([bm.verts.new(place(r, h)) for r, h in profile])
        for a, b in zip(rings, rings[1:] + (rings[:1] if full else [])):
            for i in range(len(profile) - 1): paint([bm.faces.new((a[i], a[i + 1], b[i + 1], b[i]))], colours[i] if colours else colour)
        if not full: paint([bm.faces.new(rings[0]), bm.faces.new(rings[-1])], colour)
        bmesh.ops.remove_doubles(bm, verts=bm.verts, dist=1e-5)
        return self.add(bm, None, bevel, 1, at, turn)

    def tube(self, points, radius, colour, sides=8):
        """A pipe along a line of points."""
        points, rings, side = [Vector(p) for p in points], [], None
        for i, point in enumerate(points):
            before, after = points[max(i - 1, 0)], points[min(i + 1, len(points) - 1)]
            along = ((point - before).normalized() + (after - point).normalized()).normalized()
            side = along.orthogonal() if side is None else side - along * side.dot(along)
            side.normalize()
            up = along.cross(side)
            rings.append([point + (side * math.cos(a) + up * math.sin(a)) * radius for a in (math.tau * k / sides for k in range(sides))])
        return self.loft(rings, colour)

    def letters(self, text, height, at, colour, depth=0.0, turn=(90, 0, 0), steps=12):
        """Writing in the game's own typeface, centred round the point `at`; it stands upright and faces -Y.  steps: how
        smooth its bends are."""
        curve = bpy.data.curves.new('letters', 'FONT')
        curve.font = bpy.data.fonts.load(os.path.join(RESOURCES, 'EngineAssets/Fonts/Display.ttf'), check_existing=True)
        curve.body, curve.size, curve.extrude, curve.align_x, curve.resolution_u = text, height / 0.708, depth / 2, 'CENTER', steps
        writing, bm = bpy.data.objects.new('letters', curve), bmesh.new()
        bm.from_mesh(writing.to_mesh())
        for layer in bm.loops.layers.uv.values(): bm.loops.layers.uv.remove(layer)  # it would count as the gloss
        bpy.data.objects.remove(writing)
        bmesh.ops.translate(bm, vec=(0, -height / 2, 0), verts=bm.verts)
        paint(bm.faces, colour)
        x, y, z = (Matrix.Rotation(math.radians(a), 4, axis) for a, axis in zip(turn, 'XYZ'))
        bm.transform(Matrix.Translation(at) @ z @ y @ x)
        return self.join(bm)

    def flat(self, outline, z, colour):
        """A marking on the ground: (x, y) points, counter-clockwise seen from above."""
        paint([self.bm.faces.new([self.bm.verts.new((x, y, z)) for x, y in outline])], colour)
        return self

    # ---- cuts ------------------------------------------------------------------------------------------------------

    def hole(self, cutter, colour='Gap'):
        """Subtracts another part; the walls of the cut get the colour."""
        paint(cutter.bm.faces, colour)
        ours, theirs = scratch_object(self.bm), scratch_object(cutter.bm)
        modifier = ours.modifiers.new('cut', 'BOOLEAN')
        modifier.operation, modifier.object, modifier.solver = 'DIFFERENCE', theirs, 'EXACT'
        result = ours.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
        self.bm.clear()
        self.bm.from_mesh(result)
        for scratch in (ours, theirs): bpy.data.objects.remove(scratch)
        return self

    def slice(self, axis, places):
        """Cuts right across, so that dents and baked shade have vertices to work with."""
        normal = Vector(float(a == axis) for a in 'xyz')
        for place in places:
            bmesh.ops.bisect_plane(self.bm, geom=[*self.bm.verts, *self.bm.edges, *self.bm.faces], dist=0.004, plane_co=normal * place, plane_no=normal)
        return self

    def region(self, outline, view, facing=1, limit=0.25):
        """Cuts a convex outline, seen from the 'side' (y, z), 'top' (x, y) or 'front' (x, z), into the skin and returns
        the faces inside it.  facing 1 means faces turned to +X, +Z or +Y, -1 the opposite side; limit is how squarely."""
        across, up, into = VIEWS[view]
        outline, sides = counter_clockwise(outline), []
        for a, b in zip(outline, outline[1:] + outline[:1]):
            point, out = Vector((0, 0, 0)), Vector((0, 0, 0))
            point[across], point[up] = a
            out[across], out[up] = b.y - a.y, a.x - b.x
            sides.append((point, out.normalized()))

        def near():
            self.bm.normal_update()
            return [f for f in self.bm.faces if f.normal[into] * facing > limit
                    and all(min((v.co - point).dot(out) for v in f.verts) < 0 for point, out in sides)]
        for point, out in sides:
            geometry = dict.fromkeys(g for f in near() for g in (*f.verts, *f.edges, f))  # a set's order would change from run to run
            bmesh.ops.bisect_plane(self.bm, geom=list(geometry), dist=0.003, plane_co=point, plane_no=out)
        centres = {f: f.calc_center_median() for f in near()}
        inside = [f for f, c in centres.items() if all((c - point).dot(out) < 0 for point, out in sides)]
        front = max((centres[f][into] * facing for f in inside), default=0)
        return [f for f in inside if centres[f][into] * facing > front - 0.8]  # not the far side of the car

    def stencil(self, outline, view, colour, facing=1, over='Paint'):
        """Recolours an area where it has the colour `over`: stripes, hazard marks."""
        paint([f for f in self.region(outline, view, facing) if f.material_index == INDEX[over]], colour)
        return self

    def sink(self, outline, view, colour, depth=0.02, facing=1, limit=0.25, wall='Gap'):
        """Presses an area inwards: windows, grilles, a loading bed."""
        faces = self.region(outline, view, facing, limit)
        floor = extrude(self.bm, faces, view, -depth * facing)
        bmesh.ops.delete(self.bm, geom=faces, context='FACES')
        paint({f for face in floor for v in face.verts for f in v.link_faces}, wall)
        paint(floor, colour)
        return floor

    def take(self, name, outline, view, facing=1, gap=0.010, thickness=0.04, limit=0.25, depth=0, through=False):
        """Cuts a panel out of the skin as a part that can break off.  A recess stays behind, `depth` metres deep; through: without a
        floor, so that one looks into what lies there."""
        self.region(outline, view, facing, limit)
        inner = self.region(shrink(outline, gap), view, facing, limit)
        if not inner: raise ValueError(f'{name}: the outline meets no faces')
        self.bm.faces.index_update()
        keep = {f.index for f in inner}
        panel = Part(name, breakable=True)
        panel.bm = self.bm.copy()
        bmesh.ops.delete(panel.bm, geom=[f for f in panel.bm.faces if f.index not in keep], context='FACES')
        extrude(panel.bm, panel.bm.faces[:], view, -thickness * facing)
        bmesh.ops.recalc_face_normals(panel.bm, faces=panel.bm.faces)
        outer = {f for f in panel.bm.faces if f.normal[VIEWS[view][2]] * facing > limit}
        paint([f for f in panel.bm.faces if f not in outer], 'Back')
        rim = [e for e in panel.bm.edges if sum(f in outer for f in e.link_faces) == 1]
        bmesh.ops.bevel(panel.bm, geom=rim, offset=0.008, segments=1, affect='EDGES', clamp_overlap=True, material=INDEX['Paint'])
        floor = self.sink(outline, view, 'Inside', depth or thickness + 0.015, facing, limit, 'Inside' if depth else 'Gap')
        if through: bmesh.ops.delete(self.bm, geom=floor, context='FACES')
        return panel

    def hollow(self, wall=0.05):
        """Leaves a shell that is open below, lined with a dull cloth: a cabin that somebody sits in."""
        low, high = (Vector(f(v.co[k] for v in self.bm.verts) for k in range(3)) for f in (min, max))
        middle, half, inner = (low + high) / 2, (high - low) / 2, Part('inner')
        inner.bm = self.bm.copy()
        for v in inner.bm.verts:
            away = v.co - middle
            v.co = middle + Vector(away[k] * (1 - wall * (1, 1.3, 1)[k] / half[k]) for k in range(3))
            if away.z < 0.01 - half.z: v.co.z = low.z - 0.3
        return self.hole(inner, 'Cloth')

    def opening(self, outline, view, facing=1, depth=0.1, colour='Black'):
        """Cuts an outline right through the skin, from outside to `depth` metres from the middle of the car."""
        across, up, into = VIEWS[view]
        def at(point, away):
            place = [0, 0, 0]
            place[across], place[up], place[into] = *point, away * facing
            return tuple(place)
        bmesh.ops.triangulate(self.bm, faces=self.bm.faces)  # faces round a hole confuse the boolean
        return self.hole(Part('cutter').loft([[at(p, away) for p in outline] for away in (depth, 9)], colour), colour)

    def cockpit(self, size, at):
        """Makes room for the people inside, open above."""
        return self.hole(Part('room').box(size, at, 'Cloth', 0), 'Cloth')

    def panes(self, name, openings, view, facing=1, depth=0.1):
        """Windows of one side, given as outlines: cut out of a hollow cabin, and returned as one part that can break."""
        glass = Part(name, breakable=True)
        for outline in openings:
            pane = Part('pane')
            pane.bm = self.bm.copy()
            keep = set(pane.region(outline, view, facing))
            bmesh.ops.delete(pane.bm, geom=[f for f in pane.bm.faces if f not in keep], context='FACES')
            push = Vector((0, 0, 0))
            push[VIEWS[view][2]] = -0.012 * facing
            bmesh.ops.translate(pane.bm, vec=push, verts=pane.bm.verts)
            extrude(pane.bm, pane.bm.faces[:], view, -0.012 * facing)
            bmesh.ops.recalc_face_normals(pane.bm, faces=pane.bm.faces)
            paint(pane.bm.faces, 'Window')
            glass.join(pane.bm)
        for outline in openings: self.opening(outline, view, facing, depth)
        return glass


def paint(faces, colour):
    for face in faces: face.material_index = INDEX[colour]


def extrude(bm, faces, view, distance):
    """Copies faces along the view's axis and joins them to the old ones by walls; returns the copies."""
    made = bmesh.ops.extrude_face_region(bm, geom=faces)['geom']
    push = Vector((0, 0, 0))
    push[VIEWS[view][2]] = distance
    bmesh.ops.translate(bm, vec=push, verts=[g for g in made if isinstance(g, bmesh.types.BMVert)])
    return [g for g in made if isinstance(g, bmesh.types.BMFace)]


def scratch_object(bm):
    mesh = bpy.data.meshes.new('scratch')
    bm.to_mesh(mesh)
    for name in PALETTE: mesh.materials.append(material(name))  # the boolean matches the two meshes' colours by material
    made = bpy.data.objects.new('scratch', mesh)
    bpy.context.scene.collection.objects.link(made)
    return made


def material(name):
    return bpy.data.materials.get(name) or bpy.data.materials.new(name)


# ---- outlines --------------------------------------------------------------------------------------------------------

def whole(half):
    """Completes half a ring of points: from the middle over the right side to the middle again."""
    return half + [(-x, y, z) for x, y, z in half[::-1] if x > 1e-6]


def rectangle(x, y, width, height):
    """An outline round a point."""
    return [(x + a * width / 2, y + b * height / 2) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]


def counter_clockwise(outline):
    points = [Vector(p) for p in outline]
    area = sum(a.x * b.y - b.x * a.y for a, b in zip(points, points[1:] + points[:1]))
    return points if area > 0 else points[::-1]


def shrink(outline, gap):
    """Moves the sides of a convex outline inwards."""
    points, result = counter_clockwise(outline), []
    for before, at, after in zip(points[-1:] + points, points, points[1:] + points[:1]):
        a, b = (at - before).normalized(), (after - at).normalized()
        result.append(at + Vector((-a.y - b.y, a.x + b.x)) * gap / (1 + a.dot(b)))
    return result


# ---- cross-sections of cars, for loft ----

def section(y, floor, width, waist, shoulder, crown=0.02, lean=0.0, edge=0.12):
    """An angular body: floor, sill, waist line, shoulder, middle of the bonnet.  edge: how far the shoulder is drawn in."""
    half = [(0, floor), (width - edge - 0.02, floor), (width - 0.025, floor + 0.10), (width, waist),
            (width - edge * 0.3, shoulder - 0.055), (width - edge, shoulder), (0, shoulder + crown)]
    return whole([(x, y + lean * (z - waist), z) for x, z in half])


def round_section(y, floor, width, waist, top, square=0.3):
    """A body that is flat below and round above; square 0 is an ellipse, 1 a box."""
    half = [(0, floor), (width - 0.14, floor), (width - 0.02, floor + 0.095)]
    half += [(width * math.cos(a) ** (1 - square), waist + (top - waist) * math.sin(a) ** (1.07 - square)) for a in (math.radians(11.25 * k) for k in range(8))]
    return whole([(x, y, z) for x, z in half + [(0, top)]])


def cabin_ring(z, front, back, half, corner=0.15):
    """An angular cabin, seen from above."""
    return whole([(0, front, z), (half * 0.83, front - corner * 0.25, z), (half, front - corner, z), (half * 0.98, back + corner * 0.7, z), (half * 0.88, back, z), (0, back, z)])


def round_cabin_ring(z, front, back, half, square=0.45):
    middle, length = (front + back) / 2, (front - back) / 2
    def side(v): return math.copysign(abs(v) ** (1 - square), v)
    return [(half * side(math.sin(a)), middle + length * side(math.cos(a)), z) for a in (math.tau * k / 28 for k in range(28))]


# ---- finishing -------------------------------------------------------------------------------------------------------

def finish(part, tidy=False):
    """Turns a part into an object: weighted normals, COLOR_0 (colour) and TEXCOORD_0 (gloss, glow), and the MATERIALS.  tidy merges flat faces of one colour."""
    bm, origin = part.bm, Vector((0, 0, 0))
    if tidy: bmesh.ops.dissolve_limit(bm, angle_limit=math.radians(1), verts=bm.verts, edges=bm.edges, delimit={'MATERIAL'})
    bmesh.ops.dissolve_degenerate(bm, edges=bm.edges, dist=1e-4)
    bmesh.ops.triangulate(bm, faces=bm.faces, quad_method='SHORT_EDGE')
    bmesh.ops.delete(bm, geom=[f for f in bm.faces if f.calc_area() < 1e-9], context='FACES_ONLY')  # points on a line have no normal, and spoil those beside them
    if part.extras.get('breakable'):
        origin = Vector((min(v.co[k] for v in bm.verts) + max(v.co[k] for v in bm.verts)) / 2 for k in range(3))
        bmesh.ops.translate(bm, vec=-origin, verts=bm.verts)
    put_in_order(bm)

    draft = bpy.data.meshes.new('draft')
    bm.to_mesh(draft)
    bm.free()
    draft.use_auto_smooth, draft.auto_smooth_angle = True, math.radians(38)
    draft.polygons.foreach_set('use_smooth', [True] * len(draft.polygons))
    made = bpy.data.objects.new(part.name, draft)
    bpy.context.scene.collection.objects.link(made)
    made.modifiers.new('normals', 'WEIGHTED_NORMAL').keep_sharp = True  # flat faces stay flat, bevels carry the highlight
    mesh = bpy.data.meshes.new_from_object(made.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    made.modifiers.clear()
    made.data, mesh.name, made.location = mesh, part.name, origin
    bpy.data.meshes.remove(draft)
    for key, value in part.extras.items(): made[key] = value

    mesh.color_attributes.new('Colour', 'FLOAT_COLOR', 'CORNER')
    mesh.uv_layers.new(name='Surface')
    colours, surfaces = mesh.color_attributes['Colour'].data, mesh.uv_layers['Surface'].data  # only now: a new layer moves the others
    kind_of = [MATERIALS.get(name, 'Solid') for name in PALETTE]
    looks = [((*linear(colour), 1), (gloss, glow)) for colour, gloss, glow in PALETTE.values()]
    kinds = sorted({kind_of[p.material_index] for p in mesh.polygons})
    for kind in kinds: mesh.materials.append(material(kind))
    for polygon in mesh.polygons:
        colour, surface = looks[polygon.material_index]
        for loop in polygon.loop_indices: colours[loop].color, surfaces[loop].uv = colour, surface
        polygon.material_index = kinds.index(kind_of[polygon.material_index])
    if part.moves:
        mesh.uv_layers.new(name='Motion')
        for loop, place in zip(mesh.loops, mesh.uv_layers['Motion'].data): place.uv = part.moves(mesh.vertices[loop.vertex_index].co)
    return made


def put_in_order(bm):
    """Blender's own order of vertices and faces changes from run to run; this makes the files repeatable."""
    for things, place in ((bm.verts, lambda v: v.co), (bm.faces, lambda f: f.calc_center_median())):
        things.index_update()
        order = sorted(things, key=lambda thing: tuple(round(c, 4) for c in place(thing)))
        rank = {thing.index: n for n, thing in enumerate(order)}
        things.sort(key=lambda thing: rank[thing.index])


def linear(colour):
    channels = [int(colour[i:i + 2], 16) / 255 for i in (0, 2, 4)]
    return [c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4 for c in channels]


def bake_shade(objects, reach, rays=40, ground=True, blockers=()):
    """Ambient occlusion by ray casting, into the alpha of 'Colour'.  reach: how far away things still darken."""
    points, faces = [], []
    for thing in (*objects, *blockers):
        start = len(points)
        points += [thing.matrix_world @ v.co for v in thing.data.vertices]
        faces += [[start + i for i in p.vertices] for p in thing.data.polygons]
    if ground:
        faces.append(range(len(points), len(points) + 4))
        points += [Vector((x, y, 0)) for x, y in ((-99, -99), (99, -99), (99, 99), (-99, 99))]
    tree = BVHTree.FromPolygons(points, faces)
    spread = [(math.sqrt(u), i * 2.399963, math.sqrt(1 - u)) for i, u in ((i, (i + 0.5) / rays) for i in range(rays))]
    spread = [(r * math.cos(a), r * math.sin(a), height) for r, a, height in spread]  # over a hemisphere, denser towards its pole
    for thing in objects:
        mesh, place, samples = thing.data, thing.matrix_world, {}
        mesh.calc_normals_split()
        colours = mesh.color_attributes['Colour'].data
        for polygon in mesh.polygons:
            for loop in polygon.loop_indices:
                vertex, normal = mesh.loops[loop].vertex_index, mesh.loops[loop].normal.copy()
                corner = mesh.vertices[vertex].co
                inwards = (polygon.center - corner) * min(0.3, 0.03 / max((polygon.center - corner).length, 1e-6))
                samples.setdefault((vertex, *(round(n, 1) for n in normal)), []).append((loop, normal, corner + inwards))
        for sample in samples.values():
            normal = (place.to_3x3() @ sample[0][1]).normalized()
            origin = place @ (sum((s[2] for s in sample), Vector()) / len(sample)) + normal * 0.012  # off the surface, away from edges
            side = normal.orthogonal().normalized()
            up, light = normal.cross(side), 0
            for x, y, z in spread:
                distance = tree.ray_cast(origin, side * x + up * y + normal * z, reach)[3]
                light += 1 if distance is None else (distance / reach) ** 0.7
            for loop, _, _ in sample: colours[loop].color[3] = 0.08 + 0.92 * light / rays


def bake_contact_shade(objects, half_width=1.5, half_length=3.0):
    """The shade a standing car throws on the ground: a sheet that the game multiplies onto the floor below the car."""
    sheet, wheels = Part('ContactShade'), Part('Wheels')
    bmesh.ops.create_grid(sheet.bm, x_segments=12, y_segments=22, size=1)
    bmesh.ops.scale(sheet.bm, vec=(half_width, half_length, 1), verts=sheet.bm.verts)
    for spot in bpy.data.objects:
        if spot.name.startswith('Wheel'): wheels.lathe([(0, -0.14), (spot['radius'], -0.14), (spot['radius'], 0.14), (0, 0.14)], spot.location, 'Rubber', 12)
    sheet, wheels = finish(sheet), finish(wheels)
    bpy.context.view_layer.update()
    bake_shade([sheet], 0.9, 64, ground=False, blockers=[*objects, wheels])
    for loop in sheet.data.loops:
        x, y, _ = sheet.data.vertices[loop.vertex_index].co
        if abs(x) > half_width * 0.99 or abs(y) > half_length * 0.99: sheet.data.color_attributes['Colour'].data[loop.index].color[3] = 1
    bpy.data.objects.remove(wheels)


def anchor(name, at, turn=(0, 0, 0), size=1, **extras):
    """A named place without a mesh: for a wheel, a weapon, an effect."""
    made = bpy.data.objects.new(name, None)
    made.location, made.rotation_euler, made.scale = at, [math.radians(a) for a in turn], (size, size, size)
    bpy.context.scene.collection.objects.link(made)
    for key, value in extras.items(): made[key] = value


def wheel_anchors(radius, front, rear, track, rear_radius=None, rear_track=None):
    for side, letter in SIDES:
        for end, y, r, x in (('Front', front, radius, track), ('Rear', rear, rear_radius or radius, rear_track or track)):
            anchor(f'Wheel{end}{letter}', (side * x, y, r), (0, 0, 0 if side > 0 else 180), radius=r)


def places(front, rear, exhaust, spoiler, roof, bonnet, seat, engine, flag):
    """Where parts from the garage and all that rides along go.  Each is a height and a place along the car; those of parts
    begin with the width there, since parts are modelled 1 m wide.  seat: where the driver's hips are, with x."""
    for name, (width, y, z), turn in (('BumperFront', front, (0, 0, 0)), ('BumperRear', rear, (0, 0, 180)), ('Exhaust', exhaust, (0, 0, 180)),
                                      ('Spoiler', spoiler, (0, 0, 0)), ('Roof', roof, (0, 0, 0)), ('Hat', roof, (0, 0, 0)), ('Bonnet', bonnet[:3], (bonnet[3], 0, 0))):
        anchor('Anchor' + name, (0, y, z), turn, width)
    anchor('Driver', seat)
    anchor('Eyes', (seat[0], seat[1] + 0.2, seat[2] + 0.72))
    anchor('Engine', (0, *engine))
    anchor('Flag', (0, *flag))


def bumper(x, y, low, high):
    """An upright edge of a car's hull.  All cars have them in front and behind, foremost and at least from 0.42 to 0.52, so
    that they hit each other flat: on slopes they would drive up.  Low, because a push far above their middle turns them over."""
    return [(x, y, low), (x, y, high)]


def collider(name, points):
    """The convex hull of some points.  Its name starts with 'Collider', which keeps it out of the picture."""
    bm = bmesh.new()
    for p in points: bm.verts.new(p)
    hull = bmesh.ops.convex_hull(bm, input=bm.verts)
    bmesh.ops.delete(bm, geom=list(dict.fromkeys(g for g in hull['geom_interior'] if isinstance(g, bmesh.types.BMVert))), context='VERTS')
    put_in_order(bm)
    mesh = bpy.data.meshes.new(name)
    bm.to_mesh(mesh)
    bm.free()
    made = bpy.data.objects.new(name, mesh)
    bpy.context.scene.collection.objects.link(made)
    return made


def start():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def refine(part, step=0.3, rounds=4):
    """Gives large faces points in between, so that they can dent."""
    bmesh.ops.triangulate(part.bm, faces=part.bm.faces)
    for _ in range(rounds):
        long = [e for e in part.bm.edges if e.calc_length() > step]
        bmesh.ops.subdivide_edges(part.bm, edges=long, cuts=1)
        bmesh.ops.triangulate(part.bm, faces=part.bm.faces)


def lay_decals(objects):
    """A decal is one picture of three rows, each as one sees it: the left side; the car from above, nose to the right, with front
    and rear folded out; the right side.  Goes into TEXCOORD_1 of all that is painted."""
    corners = [o.location + v.co for o in objects for v in o.data.vertices if o.name.startswith(('Body', 'Door'))]
    low, high = (Vector(f(c[k] for c in corners) for k in range(3)) for f in (min, max))
    for thing in objects:
        mesh = thing.data
        mesh.uv_layers.new(name='Decal')
        places = mesh.uv_layers['Decal'].data
        for polygon in mesh.polygons:
            if mesh.materials[polygon.material_index].name != 'Paint': continue
            side, end = (abs(polygon.normal[k]) > 0.707 and math.copysign(1, polygon.normal[k]) for k in (0, 1))
            if side * thing.location.x < 0: side = -side  # the back of a door goes with its front
            for loop in polygon.loop_indices:
                x, y, z = ((at - a) / (b - a) for at, a, b in zip(thing.location + mesh.vertices[mesh.loops[loop].vertex_index].co, low, high))
                if side: u, v, row = (y if side > 0 else 1 - y), z, (2 if side > 0 else 0)
                else: u, v, row = 0.12 + 0.76 * y + (end * 0.12 * (1 - z) if end else 0), 1 - x, 1
                places[loop].uv = min(max(u, 0), 1), (row + 1 - min(max(v, 0), 1)) / 3


def move_eyes():
    """Right before the upper part of the windscreen: further back, roof and pillars hide the others."""
    pane = bpy.data.objects.get('Windscreen')
    if not pane: return
    edge = [pane.matrix_world @ vertex.co for vertex in pane.data.vertices]
    top, bottom = max(edge, key=lambda at: at.z), min(edge, key=lambda at: at.z)
    bpy.data.objects['Eyes'].location.yz = top.lerp(bottom, 0.2).yz + Vector((0.3, 0))
    bpy.context.view_layer.update()


def finish_model(name, parts, reach=1.5, car=True):
    """Finishes the parts, bakes their shade together and writes them with the scene's anchors and colliders."""
    if car:
        for part in parts: refine(part)
    objects = [finish(p) for p in parts]
    if car: lay_decals(objects)
    bpy.context.view_layer.update()
    panes, people = ([o for o in objects if o.name.startswith(names)] for names in (('Wind', 'RearWindow'), 'Figure'))
    shell = [o for o in objects if o not in panes + people]
    lids = [o for o in shell if o.name.startswith(('Bonnet', 'Boot', 'Door', 'Tailgate', 'Shutter'))]
    fixed = [o for o in shell if o not in lids]
    bake_shade(fixed, reach, ground=car)  # light falls in through the windows, and onto the engine once its bonnet is gone
    if lids: bake_shade(lids, reach, ground=car)  # their backs are seen once they hang or fly
    if panes: bake_shade(panes, reach, ground=car, blockers=shell)
    if people: bake_shade(people, reach / 3, ground=False)
    if car:
        bake_contact_shade(objects)
        move_eyes()
    write(name)


def write(name):
    """Saves the scene under resources/Assets/Models."""
    path = os.path.join(RESOURCES, 'Assets/Models', name + '.glb')
    os.makedirs(os.path.dirname(path), exist_ok=True)
    glb.write(path)
