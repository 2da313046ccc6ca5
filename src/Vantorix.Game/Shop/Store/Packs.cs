namespace Vantorix.Game;

/// <summary>So much of one thing: of whatever can be granted, or of a <see cref="SpecialGood"/>.</summary>
public readonly record struct PackGood(string Name, int Amount)
{
    const string OneShip = "UNLOCK_SPACE";

    SpecialGood? Special => SpecialGood.Find(Name);

    public bool IsKnown => Special != null || Enum.IsDefined(typeof(TypeRewardAll), Name);

    /// <summary>What stands for it in a list before it is handed over.</summary>
    public TypeRewardAll Picture => Special?.Picture(Amount) ?? Enum.Parse<TypeRewardAll>(Name);

    /// <summary>In place of that picture, where it would not tell enough.</summary>
    public string Drawing => Special?.Drawing ?? "";

    public Sprite? Icon => Drawing != "" ? Sprite.Load(Drawing) : Rewards.Icon(Picture);

    /// <summary>Shows what it can be, where that is drawn or chosen.</summary>
    public Action? Explain => Special?.Explain;

    /// <summary>In place of what is said of that picture.</summary>
    public Func<ItemInfo>? Words => Special?.Words;

    public bool IsPiece => Special is { IsPiece: true };

    /// <summary>Pieces that nothing lacks any more: a stone comes for each.</summary>
    public int Spare => IsPiece && MatrixItem.Find(Picture) is { } item ? Amount - MatrixPieces.MissingOf(item, Amount) : IsComplete ? Amount : 0;

    /// <summary>The ship that it opens; none for all else.</summary>
    public int? Ship => Name == "SHIP" ? Amount : Name.StartsWith(OneShip, StringComparison.Ordinal) ? int.Parse(Name[OneShip.Length..]) : null;

    /// <summary>What cannot be had twice has no number.</summary>
    public int ShownAmount => Special is { IsUnlock: true } || (Special == null && Rewards.IsUnlock(Picture)) ? 0 : Special?.Amount?.Invoke() ?? Amount;

    /// <summary>A ship, a card or a skin that is there already.</summary>
    public bool IsOwnedForGood => Special is { IsOwned: { } isOwned } ? isOwned(Amount) : Special == null && Rewards.IsHadForGood(Picture);

    /// <summary>Pieces that nothing lacks any more.</summary>
    public bool IsComplete => Special?.IsComplete() == true;

    /// <summary>No ship, drone, pilot or level has to come first.</summary>
    public bool IsOfUse => Rewards.LacksWearer(Picture) == null && HomeWays.Level >= Rewards.OpensAt(Picture);

    public int Owned => Special == null ? Rewards.Owned(Picture) : 0;

    public void Grant(RewardList rewards, TransactionSource source)
    {
        if (IsOwnedForGood)
            rewards.GrantInstead(Picture, source);
        else if (Special is { } special)
            special.Grant(Amount, rewards);
        else
            rewards.Grant(Enum.Parse<TypeRewardAll>(Name), Amount, source);
    }
}

/// <summary>What a pack holds, and the text that names it.</summary>
public sealed record PackGoods(string Name, IReadOnlyList<PackGood> Goods)
{
    /// <summary>"GOLD 2000 SPIN 1"</summary>
    public static PackGoods Parse(string goods) => new("", Parse(goods.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    internal static PackGood[] Parse(IEnumerable<string> words) => [.. words.Chunk(2).Select(static good => new PackGood(good[0], int.Parse(good[1])))];

    /// <summary>Whose it was, where several packs of one kind stand side by side.</summary>
    public string? Owner { get; init; }
    public Sprite? Portrait { get; init; }

    public string Title => Owner ?? Say("pack_" + Name);

    /// <summary>For packs that open something instead of filling the stock.</summary>
    public string About => LocalizationManager.Instance.GetLocalizedValueWithDefault($"pack_{Name}_about", "");

    /// <summary>For small cards: pieces that are drawn in several lots of one rank count as one.</summary>
    public IReadOnlyList<PackGood> InBrief => [.. Goods.GroupBy(static good => good.Name.EndsWith("_PIECES", StringComparison.Ordinal) ? good with { Amount = 0 } : good)
        .Select(static lots => lots.Key.Amount > 0 ? lots.Key : lots.Key with { Amount = lots.Sum(static lot => lot.Amount) })];

    /// <summary>Something in it can be used now.</summary>
    public bool IsOfUse => Goods.Count == 0 || Goods.Any(static good => good.IsOfUse);

    public PackGoods Multiplied(int times) => times == 1 ? this : new(Name, [.. Goods.Select(good => good with { Amount = good.Amount * times })]);

    /// <summary>Hands everything over. The list tells what it was, also where it was drawn.</summary>
    public RewardList Grant(string? bindingToken, TransactionSource source)
    {
        RewardList rewards = new(bindingToken);
        foreach (PackGood good in Goods)
            good.Grant(rewards, source);
        return rewards;
    }
}

/// <summary>The table of everything that is sold or given as a bundle.</summary>
public static class Packs
{
    static readonly Dictionary<(IapStatus, int), PackGoods> All = DataTable.Read("Tables/Packs", static row =>
        KeyValuePair.Create((Enum.Parse<IapStatus>(row[0]), int.Parse(row[1])), new PackGoods(row[2], PackGoods.Parse(row.Skip(3))))).ToDictionary();

    public static IEnumerable<string> Names => All.Values.Select(static pack => pack.Name).Distinct();

    /// <summary>For the data check.</summary>
    public static IEnumerable<string> Mistakes() =>
        from pack in All
        from good in pack.Value.Goods
        where !good.IsKnown
        select $"Tables/Packs.txt: {pack.Key.Item1} {pack.Key.Item2} holds \"{good.Name}\", which nobody can be given";

    public static PackGoods Find(IapStatus kind, int pack) =>
        All.GetValueOrDefault((kind, pack)) ?? throw new KeyNotFoundException($"Packs.txt has no {kind} {pack}");
}
