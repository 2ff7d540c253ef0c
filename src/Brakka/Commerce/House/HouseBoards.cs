using System.Numerics;
using Halcyra.Commerce;
using Runtime.Drawing;

namespace Brakka.Commerce;

/// <summary>Hangs posters of the house on the boards of an arena, other ones each time, and tells when the player has seen one.</summary>
public sealed class HouseBoards : Component, IBoardNetwork
{
    /// <summary>All posters of an arena lie in one texture, so that one drawing call shows them.</summary>
    const int Columns = 2, Rows = 4, PosterWidth = 480, PosterHeight = 192;

    /// <summary>Metres: a board, how high its middle is, and how far its face stands before it.</summary>
    const float Width = 8, Height = 3.2f, Middle = 5.2f, Face = 0.2f;

    /// <summary>So near and so long one has to look at it.</summary>
    const float SeenFrom = 60, SeenFor = 0.5f;

    readonly Queue<Poster> deck = [];
    readonly Dictionary<AdBoard, float> unseen = [];
    Camera? camera;
    JoinedRenderer? posters;
    bool isRunning;

    public event Action? OnSessionActivationFailed;
    public event Action<AdBoard>? OnUnitViewed;

    public bool IsSandbox { private get; set; }
    public Camera? MainCamera { set => camera = value; }

    public bool IsKeyValid(string key) => key != "";

    public void Start(string key, BoardPlatform platform, bool restrictPersonalData, BoardUserData user) => isRunning = true;

    public void Terminate()
    {
        isRunning = false;
        posters.OrNull()?.Object.Destroy();
        posters = null;
        unseen.Clear();
    }

    protected override void Tick()
    {
        if (!isRunning) return;
        if (!posters.Exists() && AdBoard.Running.Count > 0) StartRoutine(Hang([.. AdBoard.Running]));
        if (camera.Exists()) LookAround(camera);
    }

    /// <summary>The pictures are read on another thread, and the boards stay as they are until all are there.</summary>
    IEnumerator<Wait> Hang(AdBoard[] boards)
    {
        var chosen = new Poster[Math.Min(boards.Length, Columns * Rows)];
        for (int i = 0; i < chosen.Length; i++) chosen[i] = Draw();
        var texture = new Texture(Columns * PosterWidth, Rows * PosterHeight);
        var made = posters = SceneObject.Create("Posters").Add<JoinedRenderer>();
        var printing = Task.Run(() =>
        {
            for (int i = 0; i < chosen.Length; i++) Print(chosen[i].Board!.Pixels, texture.Pixels, i);
        });
        yield return Wait.For(printing);
        if (printing.Exception is { } trouble)
        {
            HcDebug.LogException(trouble.InnerException!, this);
            OnSessionActivationFailed?.Invoke();
        }
        if (!made.Exists() || printing.IsFaulted) yield break;
        texture.Changed();
        made.Material = new() { DiffuseMap = { Texture = texture }, Gloss = 0.3f };
        made.CastsShadow = false;
        for (int i = 0; i < boards.Length; i++)
        {
            var (place, poster) = (boards[i].Transform, SceneObject.Create("Poster", made.Transform).Add<MeshRenderer>());
            (poster.Mesh, poster.Material) = (CreateSheet(i % chosen.Length), made.Material);
            poster.Transform.SetPose(place.Position, place.Rotation);
            unseen[boards[i]] = 0;
        }
    }

    /// <summary>Each poster hangs somewhere before one comes again.</summary>
    Poster Draw()
    {
        if (deck.Count == 0)
        {
            var all = ResourcesManager.LoadAll<Poster>("Ads/Posters").Where(poster => poster.Board.Exists()).ToArray();
            Random.Shared.Shuffle(all);
            foreach (var poster in all) deck.Enqueue(poster);
        }
        return deck.Dequeue();
    }

    static void Print(byte[] poster, byte[] sheet, int place)
    {
        const int line = PosterWidth * 4;
        int start = place / Columns * PosterHeight * Columns * line + place % Columns * line;
        for (int row = 0; row < PosterHeight; row++) poster.AsSpan(row * line, line).CopyTo(sheet.AsSpan(start + row * Columns * line));
    }

    /// <summary>The face of a board, with one of the posters.</summary>
    static Mesh CreateSheet(int place)
    {
        var vertices = new Vertex[4];
        for (int corner = 0; corner < 4; corner++)
        {
            var at = new Vector2(corner % 2, corner / 2); // From the upper left.
            vertices[corner] = new()
            {
                Position = new((at.X - 0.5f) * Width, Middle + (0.5f - at.Y) * Height, -Face), Normal = -Vector3.UnitZ,
                Color = Vector4.One, Painted = 1, Gloss = 0.3f,
                TextureAt = (at + new Vector2(place % Columns, place / Columns)) / new Vector2(Columns, Rows),
            };
        }
        return new(vertices, [0, 2, 1, 1, 2, 3]);
    }

    void LookAround(Camera eye)
    {
        foreach (var (board, time) in unseen)
        {
            if (!board.Exists() || !Sees(eye, board.Transform)) continue;
            if (time + Clock.Delta < SeenFor) unseen[board] = time + Clock.Delta;
            else if (unseen.Remove(board)) OnUnitViewed?.Invoke(board);
        }
    }

    static bool Sees(Camera eye, Transform board)
    {
        var middle = board.Position + board.Up * Middle;
        var way = middle - eye.Transform.Position;
        if (way.LengthSquared() > SeenFrom * SeenFrom || Vector3.Dot(way, board.Forward) <= 0) return false;
        var seen = eye.WorldToViewport(middle);
        return seen is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 };
    }
}
