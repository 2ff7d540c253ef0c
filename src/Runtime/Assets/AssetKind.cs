namespace Runtime;

/// <summary>How files with one ending become assets: a class, and what makes one of it.</summary>
sealed record AssetKind(Type Class, Func<AssetSource, DataAsset> Load);

/// <summary>The file that an asset is made from.</summary>
public sealed record AssetSource(string Path, string FullPath)
{
    public byte[] ReadBytes() => File.ReadAllBytes(FullPath);
    public string ReadText() => File.ReadAllText(FullPath);
}

/// <summary>An asset with parts that references can name, as in "Cars/Crumb#Bonnet".</summary>
public interface IHasParts
{
    Entity? Part(string name);
}

/// <summary>A plain text: settings, a string table, a console script.</summary>
public sealed class TextAsset(string text) : DataAsset
{
    public string Text => text;
}
