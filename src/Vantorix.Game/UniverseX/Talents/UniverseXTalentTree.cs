using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The talent tree of the roguelite mode, which is empty again in each season. The main branch is in the middle. On
/// every fourth row, a short branch starts on each side. To learn a talent, the player needs the one before it on its
/// branch. The save only contains which talents he has learned, and their effects are calculated from that.
/// </summary>
public static class UniverseXTalentTree
{
    const int RowsPerBranch = 4;

    /// <summary>
    /// Keys in the save for whether a talent was learned, by <see cref="TalentSide"/>. The row of the talent follows.
    /// </summary>
    static readonly string[] BoughtKeys =
    [
        SaveKeys.UniverseRightTalentActive,
        SaveKeys.UniverseLeftTalentActive,
        SaveKeys.UniverseMiddleTalentActive,
    ];

    /// <summary>
    /// The same for whether it can be learned. Saves contain these values, although the game never reads them.
    /// </summary>
    static readonly string[] CanBeBoughtKeys =
    [
        SaveKeys.UniverseRightTalentLocked,
        SaveKeys.UniverseLeftTalentLocked,
        SaveKeys.UniverseMiddleTalentLocked,
    ];

    static UniverseXTalentNode[]? all;

    static UniverseXTalentTree() => World.OnReset(static () => HasNewWeapon = false);

    public static UniverseXTalentNode[] All => all ??= [.. DataTable.Read("UniverseX/Talents", ReadRow)];

    public static int RowCount => All[^1].Row + 1;

    static UniverseXManager Mode => UniverseXManager.Instance;
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    /// <summary>
    /// Reads a row of the table, such as "1 Left ADD_ATK 1 sapphires": a talent on the left that is paid in sapphires.
    /// Talents on the right always are, so the last word is missing there.
    /// </summary>
    static UniverseXTalentNode ReadRow(string[] columns)
    {
        int row = int.Parse(columns[0], CultureInfo.InvariantCulture);
        TalentSide side = Enum.Parse<TalentSide>(columns[1]);
        TalentAction action = Enum.Parse<TalentAction>(columns[2]);
        float amountOrNumber = float.Parse(columns[3], CultureInfo.InvariantCulture);
        bool isMarkedWithSapphires = columns.Length > 4;
        return new(row, side, action, amountOrNumber, side == TalentSide.Right || isMarkedWithSapphires);
    }

    public static UniverseXTalentNode? Find(int row, TalentSide side) =>
        Array.Find(All, talent => talent.Row == row && talent.Side == side);

    /// <summary>Returns whether the player has the talent. He always has the first one.</summary>
    public static bool IsBought(UniverseXTalentNode talent) =>
        talent is { Row: 0, Side: TalentSide.Middle }
        || ProtectedData.Get(BoughtKeys[(int)talent.Side] + talent.Row) == 1;

    /// <summary>
    /// Returns whether the talent can be learned, because the player has the one before it. Whether he can pay for it
    /// does not matter here.
    /// </summary>
    public static bool CanBeBought(UniverseXTalentNode talent) =>
        talent.Row == 0 || (Prerequisite(talent) is { } prerequisite && IsBought(prerequisite));

    /// <summary>Returns the talent that has to be learned first.</summary>
    public static UniverseXTalentNode? Prerequisite(UniverseXTalentNode talent)
    {
        bool startsSideBranch = talent.Side != TalentSide.Middle && talent.Row % RowsPerBranch == 0;
        return startsSideBranch ? Find(talent.Row, TalentSide.Middle) : Find(talent.Row - 1, talent.Side);
    }

    /// <summary>Returns the row that unlocks a weapon; 0 for the first weapon, which the player always has.</summary>
    /// <param name="weapon">Number of the weapon, from 1.</param>
    public static int RowOfWeapon(int weapon)
    {
        UniverseXTalentNode? unlock = Array.Find(All, talent => talent.UnlockedWeapon == weapon);
        return unlock?.Row ?? 0;
    }

    /// <summary>The highest row that the player has in the main branch.</summary>
    public static int HighestRow => All.Last(static talent => talent.Side == TalentSide.Middle && IsBought(talent)).Row;

    /// <summary>Whether there is a useful talent that the player can learn now.</summary>
    public static bool HasAffordableTalent => Array.Exists(All, IsWorthBuying);

    /// <summary>
    /// Whether the player can learn the talent now: it is unlocked, still missing, and not too expensive.
    /// </summary>
    static bool CanBuyNow(UniverseXTalentNode talent) =>
        Rewards.OwnedAmount(talent.Price.Currency) >= talent.Price.Amount && !IsBought(talent) && CanBeBought(talent);

    /// <summary>
    /// Whether the player can learn the talent now, and should. Upgrades of weapons cost sapphires, which are too rare
    /// to spend them on a weapon that is not equipped.
    /// </summary>
    static bool IsWorthBuying(UniverseXTalentNode talent) =>
        (talent.UpgradedWeapon == 0 || talent.UpgradedWeapon == Mode.EquippedWeapon) && CanBuyNow(talent);

    /// <summary>
    /// The suggested talent: the next one in the main branch, or another one while that is too expensive.
    /// </summary>
    public static UniverseXTalentNode SuggestedTalent
    {
        get
        {
            UniverseXTalentNode next = Find(Math.Min(HighestRow + 1, RowCount - 1), TalentSide.Middle)!;
            if (CanBuyNow(next))
                return next;
            return Array.Find(All, IsWorthBuying) ?? next;
        }
    }

    /// <summary>Whether a weapon was unlocked that the player has not looked at yet.</summary>
    public static bool HasNewWeapon { get; set; }

    public static bool TryBuy(UniverseXTalentNode talent)
    {
        string token = GameUtilities.NewActionToken();
        if (IsBought(talent) || !CanBeBought(talent))
            return false;
        (RewardType currency, int amount) = talent.Price;
        if (!Rewards.TryPay(currency, amount, TransactionSource.UniX_Talent, token))
            return false;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseTalentUnlocked($"{talent.Row}{(int)talent.Side}", token);
        StoreAsBought(talent, true);
        StoreWhichCanBeBought();
        ApplyBoughtTalents();
        if (talent.Action == TalentAction.UNLOCK_WEAPON)
            HasNewWeapon = true;
        return true;
    }

    static void StoreAsBought(UniverseXTalentNode talent, bool isLearned) =>
        ProtectedData.Set(BoughtKeys[(int)talent.Side] + talent.Row, isLearned ? 1 : 0);

    static void StoreWhichCanBeBought()
    {
        foreach (UniverseXTalentNode talent in All)
            ProtectedData.Set(CanBeBoughtKeys[(int)talent.Side] + talent.Row, CanBeBought(talent) ? 1 : 0);
    }

    /// <summary>
    /// Recalculates the effects of all learned talents on the ship and its weapons. Do not call it during a run.
    /// </summary>
    public static void ApplyBoughtTalents()
    {
        Array.Fill(Mode.WeaponLevels, 1);
        Ship.ClearTalentSkills();
        Ship.TalentDamageBonus = 0;
        Ship.TalentEffectChanceBonus = 0;
        Ship.TalentEvadeBonus = 0;
        Ship.TalentHpBonus = 0;
        foreach (UniverseXTalentNode talent in All.Where(IsBought))
            ApplyTalent(talent);
        Ship.ShipClass = Mode.BestShipClass();
        Ship.UpdateStats();
    }

    static void ApplyTalent(UniverseXTalentNode talent)
    {
        float amount = talent.AmountOrNumber;
        int number = (int)talent.AmountOrNumber;
        switch (talent.Action)
        {
            case TalentAction.ADD_ATK:
                Ship.TalentDamageBonus += amount;
                break;
            case TalentAction.ADD_HIT:
                Ship.TalentEffectChanceBonus += amount;
                break;
            case TalentAction.ADD_EVADE:
                Ship.TalentEvadeBonus += amount;
                break;
            case TalentAction.ADD_HP:
                Ship.TalentHpBonus += (int)amount;
                break;
            case TalentAction.ADD_TALENT_SKILL:
                Ship.AddTalentSkill((UniverseXTypes.TalentSkillId)number);
                break;
            case TalentAction.ADD_ACTIVE_SKILL:
                Ship.TalentActiveSkills.Add(number);
                break;
            case TalentAction.UNLOCK_WEAPON:
                Mode.SetWeaponUnlocked(talent.UnlockedWeapon, true);
                break;
            default:
                // All other talents upgrade a weapon. Each raises its level by one.
                Mode.WeaponLevels[talent.UpgradedWeapon]++;
                break;
        }
    }

    /// <summary>Takes away all talents and weapons except the first ones, which the player always has.</summary>
    public static void ResetTree()
    {
        const int FirstWeapon = 1;
        foreach (UniverseXTalentNode talent in All)
            StoreAsBought(talent, false);
        StoreWhichCanBeBought();
        for (int weapon = FirstWeapon + 1; weapon <= UniverseXManager.WeaponCount; weapon++)
            Mode.SetWeaponUnlocked(weapon, false);
        Mode.SetEquippedWeapon(FirstWeapon);
        ApplyBoughtTalents();
    }

    public static void UnlockAllTalents()
    {
        foreach (UniverseXTalentNode talent in All)
            StoreAsBought(talent, true);
        StoreWhichCanBeBought();
        ApplyBoughtTalents();
    }
}
