"""Writes a picture that was drawn larger than it is."""
import struct
import zlib
import numpy as np


def write(path, pixels, fine):
    """fine: how many times larger than the file, for smooth edges."""
    height, width = (size // fine for size in pixels.shape[:2])
    alpha = pixels[..., 3:] / 255
    def small(values): return values.reshape(height, fine, width, fine, -1).mean((1, 3))
    clear = small(alpha)
    colour = small(pixels[..., :3] * alpha) / np.maximum(clear, 1e-6)
    rows = np.concatenate([colour, clear * 255], 2).round().astype(np.uint8)
    data = b''.join(b'\0' + row.tobytes() for row in rows)
    def chunk(name, content): return struct.pack('>I', len(content)) + name + content + struct.pack('>I', zlib.crc32(name + content))
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>2I5B', width, height, 8, 6, 0, 0, 0)) + chunk(b'IDAT', zlib.compress(data, 9)) + chunk(b'IEND', b''))
    return f'{path.name}: {path.stat().st_size // 1024} KB'
