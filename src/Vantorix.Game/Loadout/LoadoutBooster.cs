namespace Vantorix.Game;

/// <summary>A special kind of a bomb or shield: it takes more of the stock.</summary>
/// <param name="OwnedKey">The coded value that says it is owned; the plain kind has none.</param>
/// <param name="Item">What tells its use; the plain kind is told as the stock.</param>
sealed record BoosterKind(string Sprite, string? OwnedKey = null, TypeRewardAll Item = TypeRewardAll.NONE)
{
    public bool IsOwned => OwnedKey == null || DecodeData.Get(OwnedKey) == 1;
}

/// <summary>
/// A booster that can be taken into the next battle. It remembers how much of the stock, or how many paid ones, the
/// choice took, and gives back exactly that.
/// </summary>
/// <param name="FreeFrom">The VIP level from which the plain kind costs nothing.</param>
/// <param name="Record">Where the last battle's choice is kept.</param>
/// <param name="Used">Where it is kept that the player has tried it.</param>
sealed record LoadoutBooster(
    TypeRewardAll Stock, string Name, int FromLevel, int Price, int FreeFrom, string? Record, string? Used,
    Func<bool> IsChosen, Action<bool> Choose, BoosterKind[] Kinds, Action<int>? SetKind = null, Func<int>? GetKind = null)
{
    int taken;

    public bool IsUnlocked => DecodeData.Get(GAMESTATE.LEVEL) >= FromLevel;
    public bool IsFree => ItemManager.vip >= FreeFrom;
    public bool HasSpecialKind => Kinds.Any(static k => k is { OwnedKey: not null, IsOwned: true });
    public int Kind => GetKind?.Invoke() ?? 0;
    public int Owned => Rewards.Owned(Stock);

    public static int PiecesOf(int kind) => kind + 1;

    /// <summary>Takes it from the stock, or refuses.</summary>
    public bool TryTake(int kind)
    {
        bool isFree = kind == 0 && IsFree;
        if (!isFree && !Rewards.TryPay(Stock, PiecesOf(kind), TransactionSource.None, null))
            return false;
        Take(kind, isFree ? 0 : PiecesOf(kind));
        return true;
    }

    /// <summary>For this battle only: the next loadout takes none of his own in its place.</summary>
    public bool IsWon { get; private set; }

    /// <summary>Whoever has brought one already keeps it in the stock.</summary>
    public void TakeWon()
    {
        if (!IsChosen())
            IsWon = TryTake(0);
    }

    /// <summary>What was just bought counts as taken: un-chosen, it goes into the stock.</summary>
    public void Take(int kind, int pieces)
    {
        GiveBack();
        SetKind?.Invoke(kind);
        taken = pieces;
        MGEncryptedData.SetInt(OpenKey, pieces);
        Choose(true);
    }

    /// <summary>What lies in an open loadout, should the program end there.</summary>
    string OpenKey => "InLoadout" + Name;

    /// <summary>From now on it belongs to the battle, or to the stock.</summary>
    public void Settle() => MGEncryptedData.SetInt(OpenKey, 0);

    /// <summary>Finds what a program that ended too early has left open.</summary>
    public void Recover()
    {
        if (IsChosen() || MGEncryptedData.GetInt(OpenKey) is not (> 0 and var left))
            return;
        Settle();
        Rewards.Grant(Stock, left, TransactionSource.None, null);
    }

    /// <summary>The battle is over, or was left. What a later one finds or is given is of the plain kind.</summary>
    public void Spend()
    {
        (taken, IsWon) = (0, false);
        SetKind?.Invoke(0);
        Choose(false);
    }

    public void GiveBack()
    {
        if (IsChosen())
            Rewards.Grant(Stock, taken, TransactionSource.None, null);
        Settle();
        Spend();
    }
}
