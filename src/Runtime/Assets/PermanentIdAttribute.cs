namespace Runtime;

/// <summary>
/// On a field whose value saved files or other players know an asset by. Each one stands for good in the list
/// resources/PermanentIds.txt, so that it is never changed or given to something else.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PermanentIdAttribute : Attribute;
