using Runtime.Ui;

namespace Halcyra.QuickLogic;

/// <summary>Shows a text on a screen.</summary>
public class TextDevice : Device
{
    public Label? Text;

    [QlInput("Input")] public QlString Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Text.Exists()) Text.Text = Input.Value ?? "";
    }
}

/// <summary>Shows a text in the world, on a canvas that stands there.</summary>
public sealed class TextMeshDevice : TextDevice;
