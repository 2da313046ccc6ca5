using System.Globalization;

namespace Vantorix.Game;

/// <summary>So much of one thing. In the data: "CRYSTAL 5", or several with commas between them.</summary>
public sealed record Prize(TypeRewardAll Id, int Amount)
{
    static Prize() => TemplateValues.Register(Parse);

    static Prize Parse(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(Enum.Parse<TypeRewardAll>(words[0]), words.Length > 1 ? int.Parse(words[1], CultureInfo.InvariantCulture) : 1);
    }

    /// <summary>Not the thing itself, but so many pieces of it.</summary>
    public bool IsPiece { get; init; }

    public static Prize PieceOf(TypeRewardAll id, int amount = 1) => new(id, amount) { IsPiece = true };

    /// <summary>What it pays now: crystals, where it can be had only once and is there.</summary>
    internal Prize Due => !IsPiece && Rewards.IsHadForGood(Id) ? Rewards.InsteadOf(Id) : this;

    public Sprite? Icon => Rewards.Icon(Id);

    public string AmountText => Rewards.AmountText(Id, Rewards.IsUnlock(Id) && !IsPiece ? 0 : Amount, "");

    public ItemInfo Info => IsPiece ? ItemInfo.OfPiece(Id) : ItemInfo.Of(Id);
}
