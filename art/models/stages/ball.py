"""A bowling ball as high as a car's bonnet, from the days when they still used one."""
from kit import *

start()
ball = Part('Ball')
bmesh.ops.create_uvsphere(ball.bm, u_segments=24, v_segments=14, radius=0.55)
paint(ball.bm.faces, 'Blue')
ball.stencil([(0.55 * math.cos(a), 0.55 * math.sin(a)) for a in (math.tau * k / 20 for k in range(20))], 'top', 'Teal', over='Blue')
for x, y in ((-0.1, 0.12), (0.1, 0.12), (0, -0.06)): ball.lathe([(0.06, 0), (0.06, 0.02), (0, 0.02)], (x, y, math.sqrt(0.3 - x * x - y * y) - 0.012), 'Gap', 10, 'z')
made = finish(ball)
bpy.context.view_layer.update()
bake_shade([made], reach=0.5, ground=False)
write('Stages/Ball')
