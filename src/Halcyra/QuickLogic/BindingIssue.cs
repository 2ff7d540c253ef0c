namespace Halcyra.QuickLogic;

/// <summary>A wire, in the file of a level: what feeds an input of the device that it stands in.</summary>
public sealed class BindingIssue
{
    /// <summary>The device that the signal comes from, and which of its outputs.</summary>
    public Device? Sender;
    public string OutputName = "Out";

    public string InputName = "In";
}
