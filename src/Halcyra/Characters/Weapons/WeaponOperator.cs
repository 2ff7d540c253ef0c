namespace Halcyra.Characters;

/// <summary>Pulls the triggers of a weapon as the player of its character wants, and carries what it fires.</summary>
public sealed class WeaponOperator : Component
{
    public AmmoStorage AmmoStorage = new();

    public Character? Character { get; set; }
    public Weapon? Weapon { get; set; }

    protected override void OnCreate() => AmmoStorage.Fill();

    protected override void Tick()
    {
        if (!Weapon.Exists() || Character.OrNull()?.CharacterInputSetup.OrNull() is not { } setup) return;
        Weapon.SetFireInput(0, Character!.GetInput(setup.Fire1!));
        Weapon.SetFireInput(1, Character.GetInput(setup.Fire2!));
        Weapon.SetFireInput(2, Character.GetInput(setup.Fire3!));
        Weapon.ReloadAxis.Value = Character.GetInput(setup.Reload!);
    }
}
