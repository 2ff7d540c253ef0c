"""The arrow that hovers over the flag and points down at it.  One sees it from across the arena."""
from kit import *

start()
arrow = Part('FlagMarker').lathe([(0, 3.4), (1.5, 5.2), (0.6, 5.2), (0.6, 6.9), (0, 6.9)], (0, 0, 0), 'Amber', 4, 'z')
finish(arrow)
write('Stages/FlagMarker')
