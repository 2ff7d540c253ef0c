using System.Numerics;

namespace Halcyra.Menus;

public enum SelectionHighlightPlacement { Behind, OnTop }

public sealed class ObjectDisplaySelectionSettings
{
    public bool AllowSelecting, AutoSelectFirstPanel, AllowReselecting;

    /// <summary>Laid over a panel, or behind its content, while it is selected.</summary>
    public SceneObject? SelectionHighlight;
    public SelectionHighlightPlacement HighlightPlacement = SelectionHighlightPlacement.OnTop;
    public PanelSelectionAnimation? SelectionAnimation;
}

public sealed class ObjectDisplayPoolingSettings
{
    /// <summary>Panels are kept and used again: for lists that change often.</summary>
    public bool EnablePooling;
    public PoolingProfileAsset? PoolingProfile;
}

/// <summary>How a panel answers when it is selected.</summary>
public sealed class PanelSelectionAnimation : DataAsset
{
    /// <summary>From its own scale at 0 to the peak at 1.</summary>
    public Curve Curve = Curve.EaseInOut(0, 0, 1, 1);
    public float Duration = 0.15f;
    public Vector3 PeakScale = new(0.9f);
}
