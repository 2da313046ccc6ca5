using System.Globalization;

namespace Vantorix.Game;

/// <summary>An amount of one item. In data files: "CRYSTAL 5", or several of these, separated by commas.</summary>
public sealed record Prize(RewardType Id, int Amount)
{
    static Prize() => TemplateValues.Register(Parse);

    static Prize Parse(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(
            StoredNames.Parse<RewardType>(words[0]),
            words.Length > 1 ? int.Parse(words[1], CultureInfo.InvariantCulture) : 1
        );
    }

    /// <summary>Whether the amount counts pieces of the item instead of the item itself.</summary>
    public bool IsPiece { get; init; }

    public static Prize CreatePiece(RewardType id, int amount = 1) => new(id, amount) { IsPiece = true };

    /// <summary>
    /// What is actually paid: crystals, if the item can be owned only once and the player already has it.
    /// </summary>
    internal Prize Payout => !IsPiece && Rewards.IsAlreadyUnlocked(Id) ? Rewards.GetReplacement(Id) : this;

    public Sprite? Icon => Rewards.FindIcon(Id);

    public string AmountText => Rewards.FormatAmount(Id, Rewards.IsUnlockable(Id) && !IsPiece ? 0 : Amount, "");

    /// <summary>The name of the item and the amount, such as "Crystals x5".</summary>
    public string NameAndAmount => $"{ItemInfo.Of(Id).Name} {Rewards.FormatAmount(Id, Amount, "")}";

    public ItemInfo Info => IsPiece ? ItemInfo.OfPiece(Id) : ItemInfo.Of(Id);
}
