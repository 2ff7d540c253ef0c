using System.Buffers.Binary;
using SDL;
using static SDL.SDL3;

namespace Runtime.Drawing;

/// <summary>Reads and writes PNG pictures as rows of red, green, blue and alpha.</summary>
public static unsafe class Png
{
    static ReadOnlySpan<byte> Head => [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10];

    public static (int Width, int Height) SizeOf(string file)
    {
        using var stream = File.OpenRead(file);
        return SizeOf(stream);
    }

    public static (int Width, int Height) SizeOf(Stream stream)
    {
        Span<byte> start = stackalloc byte[24];
        if (stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.StartsWith(Head)) throw new InvalidDataException("not a PNG picture");
        return (BinaryPrimitives.ReadInt32BigEndian(start[16..]), BinaryPrimitives.ReadInt32BigEndian(start[20..]));
    }

    public static byte[] Read(byte[] png)
    {
        fixed (byte* start = png)
        {
            var loaded = SDL_LoadPNG_IO(SDL_IOFromConstMem((nint)start, (nuint)png.Length), true);
            if (loaded is null) throw new InvalidDataException(SDL_GetError());
            var picture = SDL_ConvertSurface(loaded, SDL_PIXELFORMAT_RGBA32);
            SDL_DestroySurface(loaded);
            try { return CopyRows(picture); }
            finally { SDL_DestroySurface(picture); }
        }
    }

    public static void Write(string path, int width, int height, byte[] pixels)
    {
        fixed (byte* start = pixels)
        {
            var picture = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)start, width * 4);
            bool isSaved = SDL_SavePNG(picture, path);
            SDL_DestroySurface(picture);
            if (!isSaved) throw new IOException($"{path}: {SDL_GetError()}");
        }
    }

    static byte[] CopyRows(SDL_Surface* picture)
    {
        int row = picture->w * 4;
        var pixels = new byte[row * picture->h];
        for (int y = 0; y < picture->h; y++)
            new ReadOnlySpan<byte>((byte*)picture->pixels + y * picture->pitch, row).CopyTo(pixels.AsSpan(y * row));
        return pixels;
    }
}
