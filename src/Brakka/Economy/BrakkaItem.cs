using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>An item that the game marks as new until the player has seen it.</summary>
public abstract class BrakkaItem : Item
{
    const int IsNewKey = 0;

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
