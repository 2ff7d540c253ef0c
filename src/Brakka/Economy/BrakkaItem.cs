using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Sound;

namespace Brakka.Economy;

/// <summary>An item that the game marks as new until the player has seen it.</summary>
public abstract class BrakkaItem : Item
{
    const int IsNewKey = 0;

    /// <summary>Heard when it is used.</summary>
    public SoundClip? SoundEffect;

    bool isNew;

    public override bool RequiresInstancing => true;

    public bool IsNew
    {
        get => isNew;
        set
        {
            isNew = value;
            SetDirty();
        }
    }

    /// <summary>The player is to be told something about what he used.</summary>
    public static event Action<ItemNotice>? OnNotice;

    protected static void Tell(string title, string text, ItemSequel sequel = ItemSequel.None) => Tell(new DialogMessage(title, text), sequel);
    protected static void Tell(DialogMessage message, ItemSequel sequel = ItemSequel.None) => OnNotice.InvokeEach(new(message, sequel));

    protected void PlaySoundEffect()
    {
        if (SoundEffect.Exists()) AudioManager.PlayClip2D(SoundEffect);
    }

    /// <summary>How an instance is called and shown follows from what it holds.</summary>
    protected void Describe(string singular, string plural, Runtime.Ui.Sprite? icon, Color? iconColor = null)
    {
        Metadata.Name = new() { Singular = singular, Plural = plural };
        Metadata.Icons.Default = new() { Sprite = icon, Color = iconColor ?? Color.White };
    }

    public override void Save(Node node)
    {
        base.Save(node);
        if (isNew) node.GetIntAttributes().SetBool(IsNewKey, true);
    }

    public override void Load(Node node)
    {
        base.Load(node);
        isNew = node.GetIntAttributes().GetBool(IsNewKey, false);
    }

    protected override void AwakeInstanceInternal()
    {
        base.AwakeInstanceInternal();
        isNew = true;
    }
}

/// <summary>Where a notice leads once it is read.</summary>
public enum ItemSequel { None, Garage, AskForTeam }

public readonly record struct ItemNotice(DialogMessage Message, ItemSequel Sequel);
