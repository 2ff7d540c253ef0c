namespace Halcyra.Toolkit;

/// <summary>Tells editors of our files that a field may hold several choices.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagsAttribute : Attribute;
