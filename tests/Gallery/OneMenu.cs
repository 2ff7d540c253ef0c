namespace Gallery;

/// <summary>Any menu over the arena, as its file has it: for those who write one.</summary>
sealed class OneMenu(string path) : MenuScene
{
    public override string Name => path[(path.LastIndexOf('/') + 1)..];

    public override float Seconds => 0.5f;

    public override void Build()
    {
        new Scenes.Chase().Build();
        Show(path);
    }
}
