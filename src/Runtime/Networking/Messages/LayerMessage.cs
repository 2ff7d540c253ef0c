namespace Runtime.Networking;

/// <summary>The ids of the layer's own messages. Games use higher ones.</summary>
static class LayerMessage
{
    public const short Call = 2, Spawn = 3, Start = 4, Update = 5, Snapshot = 6, Own = 7, Destroy = 8, Gone = 9, Ready = 35, NotReady = 36;
}
