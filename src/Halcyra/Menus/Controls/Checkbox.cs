using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Makes a switch of the button on its object.</summary>
[Needs(typeof(HcButton))]
public class Checkbox : Component
{
    public Image CheckImage = null!;
    public Sprite? CheckedSprite, UncheckedSprite;
    public bool IsInteractable = true;

    [Setting] bool isChecked;

    /// <summary>Gets the state whenever it is set, also to the same one.</summary>
    public event Action<bool>? OnValueChanged;

    public Button Button => Get<Button>()!;
    public bool IsChecked { get => isChecked; set => SetIsChecked(value); }

    protected override void OnCreate()
    {
        Button.OnClick.Add(_ =>
        {
            if (IsInteractable) SetIsChecked(!isChecked);
        });
        UpdateUi();
    }

    protected virtual void SetIsChecked(bool value)
    {
        isChecked = value;
        UpdateUi();
        OnValueChanged.InvokeEach(value);
    }

    protected virtual void UpdateUi() => CheckImage.Sprite = isChecked ? CheckedSprite : UncheckedSprite;
}
