/*
 * Holds an amount of one currency until use credits it to the main player's profile. Use needs
 * both a profile and a currency that resolves, else nothing is credited and success isn't
 * reported. Type and amount are saved as two attributes, and Load joins and checks them before the
 * setter of Amount refreshes the metadata.
 */
using System.Globalization;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>A wad of money that the player hasn't put into his purse yet.</summary>
public sealed class CurrencyItem : BrakkaItem
{
    const int CurrencyTypeKey = 50, CurrencyAmountKey = 51;

    public CurrencyAmount Amount { get; set { field = value; UpdateMetadata(); } }

    public override ItemUsageResult Use(ItemUsageArguments arguments)
    {
        if (PlayerProfile.Main is not { } profile || Amount.Currency.OrNull() is not { } currency) return new(arguments);
        profile.Economy.AdjustCurrencyAmount(Amount);
        Tell("Ka-ching!", $"You received <color={currency.TextColor.ToHex()}>{Amount.Amount:n0} {currency.Name.Plural}</color>!");
        PlaySoundEffect();
        return new(arguments, WasSuccessful: true);
    }

    public override void Save(Node node)
    {
        base.Save(node);
        // One byte holds the type, so the values of CurrencyType have to stay within 0 to 255.
        node.GetIntAttributes().SetByte(CurrencyTypeKey, (byte)Amount.CurrencyType);
        node.GetIntAttributes().SetPackedUInt32(CurrencyAmountKey, (uint)Amount.Amount);
    }

    public override void Load(Node node)
    {
        base.Load(node);
        var type = (CurrencyType)node.GetIntAttributes().GetByte(CurrencyTypeKey, 0);
        int amount = (int)node.GetIntAttributes().GetPackedUInt32(CurrencyAmountKey, 0);
        // Checked before the assignment, so Amount keeps its old value on failure. The fallback of
        // 0 for the amount is refused; 1 is the least that passes.
        if (amount < 1 || !Enum.IsDefined(type)) throw new InvalidDataException("The CurrencyItem's currency amount is invalid.");
        Amount = new(type, amount);
    }

    void UpdateMetadata()
    {
        string name = Amount.Currency.OrNull()?.Name.Plural ?? "";
        Describe(name, name, BrakkaShopManager.Instance.GetCurrencySprite(Amount));
        Metadata.Description = Amount.Amount.ToString("n0", CultureInfo.CurrentCulture);
    }
}
