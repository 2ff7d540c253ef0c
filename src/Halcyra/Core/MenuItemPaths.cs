namespace Halcyra.Core;

/// <summary>Where tools that edit assets put the framework's entries in their menus.</summary>
public static class MenuItemPaths
{
    public const string Halcyra = "Halcyra", Cache = Halcyra + "/Cache";
}
