namespace Runtime.Networking;

/// <summary>
/// What changed on the objects, as sections of one behaviour each. A section says whose it is and how long, so that
/// one that can't be read, or is for nobody here, never shifts the next.
/// </summary>
static class Updates
{
    /// <summary>Fits an unsplit packet on every route, seal and relay included.</summary>
    const int LongestMessage = 1000;

    /// <summary>What a section says before the state, and the number of a snapshot.</summary>
    const int MostAround = 11;

    static readonly MessageWriter message = new(), section = new(), state = new();
    static byte snapshotNumber;

    /// <summary>The object at which the next round begins, for each channel.</summary>
    static readonly int[] firsts = new int[(int)Channel.NewestOnly + 1];

    /// <summary>
    /// Sends what is dirty, many objects to a packet, and clears the dirty words. Each round begins behind the first packet
    /// of the last one: if the newest packet overtakes others, those are lost, and it shouldn't always hit the same objects.
    /// </summary>
    public static void Send(Channel channel)
    {
        int empty = Start(channel), count = NetworkObjects.All.Count, first = count > 0 ? firsts[(int)channel] % count : 0;
        bool isFirstPacket = true;
        for (int i = 0; i < count && i < NetworkObjects.All.Count; i++) // writing a state may change the list
        {
            int at = (first + i) % NetworkObjects.All.Count;
            foreach (NetworkBehaviour behaviour in NetworkObjects.All[at].Behaviours)
            {
                if (behaviour.DirtyBits == 0 || behaviour.Channel != channel || Clock.UnscaledTime < behaviour.NextUpdate) continue;
                ReadOnlySpan<byte> changes = Section(behaviour, isInitial: false, MessageWriter.LongestBody);
                behaviour.DirtyBits = 0;
                behaviour.NextUpdate = Clock.UnscaledTime + behaviour.SendInterval;
                if (message.Length + changes.Length > LongestMessage && message.Length > empty)
                {
                    if (isFirstPacket) firsts[(int)channel] = at;
                    isFirstPacket = false;
                    SendMessage(channel);
                    Start(channel);
                }
                message.Write(changes);
            }
        }
        if (message.Length > empty) SendMessage(channel);
    }

    /// <summary>One behaviour with its address and length; nothing if it has nothing to say, or too much for the room.</summary>
    public static ReadOnlySpan<byte> Section(NetworkBehaviour behaviour, bool isInitial, int room)
    {
        state.Clear();
        section.Clear();
        try
        {
            bool hasChanged = behaviour.OnSerialize(state, isInitial);
            if (isInitial ? state.Length == 0 : !hasChanged) return [];
            if (state.Length + MostAround > room) throw new InvalidOperationException($"A state of {state.Length} bytes is too long to send.");
        }
        catch (Exception exception)
        {
            Log.Exception(exception, behaviour);
            return [];
        }
        section.WritePacked(behaviour.NetworkObject.NetworkId);
        section.Write(behaviour.Index);
        section.WritePacked((uint)state.Length);
        section.Write(state.Bytes);
        return section.Bytes;
    }

    /// <summary>Reads sections to the end of the message. One that fails, or is for nobody here, is skipped.</summary>
    public static void Read(MessageReader from, bool isInitial)
    {
        while (from.Remaining > 0)
        {
            NetworkObject? target = NetworkObjects.Find(from.ReadPackedUInt32());
            int index = from.ReadByte();
            int outerEnd = from.BeginSection(from.ReadCount());
            if (target.Exists() && index < target.Behaviours.Length) Read(from, target.Behaviours[index], isInitial);
            from.EndSection(outerEnd);
        }
    }

    static void Read(MessageReader from, NetworkBehaviour target, bool isInitial)
    {
        try
        {
            target.OnDeserialize(from, isInitial);
        }
        catch (Exception exception)
        {
            if (!target.HasFailed) Log.Exception(exception, target); // once: the next update may fail in the same way
            target.HasFailed = true;
        }
    }

    /// <returns>The length of a message without any section.</returns>
    static int Start(Channel channel)
    {
        message.Start(channel == Channel.Reliable ? LayerMessage.Update : LayerMessage.Snapshot);
        if (channel == Channel.NewestOnly) message.Write((byte)(snapshotNumber + 1)); // gaps show what was lost
        return message.Length;
    }

    static void SendMessage(Channel channel)
    {
        if (channel == Channel.NewestOnly) snapshotNumber++;
        NetworkServer.SendToReady(message.Finish(), channel, exceptOwn: true);
    }
}
