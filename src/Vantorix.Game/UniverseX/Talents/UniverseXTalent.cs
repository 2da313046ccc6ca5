using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The talent tree of a season. The main branch is in the middle; on every fourth row, a branch starts on each side.
/// The save stores which talents were bought, and their effects are calculated from that.
/// </summary>
public static class UniverseXTalent
{
    const int RowsPerBranch = 4;

    static readonly string[] BoughtKeys =
    [
        SaveKeys.X_TALENT_ACTIVE_RIGHT,
        SaveKeys.X_TALENT_ACTIVE_LEFT,
        SaveKeys.X_TALENT_ACTIVE_MID,
    ];
    static readonly string[] OpenKeys =
    [
        SaveKeys.X_TALENT_LOCK_RIGHT,
        SaveKeys.X_TALENT_LOCK_LEFT,
        SaveKeys.X_TALENT_LOCK_MID,
    ];

    static UniverseXTalentSO[]? all;

    static UniverseXTalent() => World.OnReset(static () => HasNewWeapon = false);

    public static UniverseXTalentSO[] All => all ??= [.. DataTable.Read("UniverseX/Talents", Read)];

    public static int RowCount => All[^1].Row + 1;

    static UniverseXManager Mode => UniverseXManager.Instance;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    static UniverseXTalentSO Read(string[] columns)
    {
        TALENT_SIDE side = Enum.Parse<TALENT_SIDE>(columns[1]);
        return new(
            int.Parse(columns[0], CultureInfo.InvariantCulture),
            side,
            Enum.Parse<TALENT_ACTION>(columns[2]),
            float.Parse(columns[3], CultureInfo.InvariantCulture),
            side == TALENT_SIDE.Right || columns.Length > 4
        );
    }

    public static UniverseXTalentSO? Find(int row, TALENT_SIDE side) =>
        Array.Find(All, talent => talent.Row == row && talent.Side == side);

    /// <summary>Returns whether the player has the talent. He always has the first one.</summary>
    public static bool IsBought(UniverseXTalentSO talent) =>
        talent is { Row: 0, Side: TALENT_SIDE.Middle } || GetTalentActiveState(talent.Row, talent.Side);

    public static bool GetTalentActiveState(int row, TALENT_SIDE side) =>
        DecodeData.Get(BoughtKeys[(int)side] + row) == 1;

    /// <summary>Returns whether the talent can be bought, because the player has the one before it.</summary>
    public static bool IsOpen(UniverseXTalentSO talent) =>
        talent.Row == 0 || (Prerequisite(talent) is { } prerequisite && IsBought(prerequisite));

    /// <summary>Returns the talent that has to be bought first.</summary>
    public static UniverseXTalentSO? Prerequisite(UniverseXTalentSO talent)
    {
        bool startsSideBranch = talent.Side != TALENT_SIDE.Middle && talent.Row % RowsPerBranch == 0;
        return startsSideBranch ? Find(talent.Row, TALENT_SIDE.Middle) : Find(talent.Row - 1, talent.Side);
    }

    /// <summary>Returns the row that unlocks a weapon. Weapon numbers start at 1.</summary>
    public static int RowOfWeapon(int weapon)
    {
        UniverseXTalentSO? unlock = Array.Find(
            All,
            talent => talent.Action == TALENT_ACTION.UNLOCK_WEAPON && (int)talent.StatNum == weapon - 1
        );
        return unlock?.Row ?? 0;
    }

    /// <summary>The highest row that the player has in the main branch.</summary>
    public static int HighestRow =>
        All.Last(static talent => talent.Side == TALENT_SIDE.Middle && IsBought(talent)).Row;

    /// <summary>Whether there is a useful talent that the player can afford.</summary>
    public static bool CanLearn => Array.Exists(All, IsWorthBuying);

    static bool CanPay(UniverseXTalentSO talent) =>
        Rewards.Owned(talent.Price.Currency) >= talent.Price.Amount && !IsBought(talent) && IsOpen(talent);

    /// <summary>Sapphires are too rare to spend them on weapons that are not equipped.</summary>
    static bool IsWorthBuying(UniverseXTalentSO talent) =>
        (talent.WeaponID == 0 || talent.WeaponID == Mode.EquipWeapon) && CanPay(talent);

    /// <summary>
    /// The suggested talent: the next one in the main branch, or another one while that is too expensive.
    /// </summary>
    public static UniverseXTalentSO Next
    {
        get
        {
            UniverseXTalentSO next = Find(Math.Min(HighestRow + 1, RowCount - 1), TALENT_SIDE.Middle)!;
            return CanPay(next) ? next : Array.Find(All, IsWorthBuying) ?? next;
        }
    }

    /// <summary>Whether a weapon was unlocked that the player has not looked at yet.</summary>
    public static bool HasNewWeapon { get; set; }

    public static bool TryBuy(UniverseXTalentSO talent)
    {
        string token = MGUtils.NewId_FromRandomLong();
        (TypeRewardAll currency, int amount) = talent.Price;
        if (
            IsBought(talent)
            || !IsOpen(talent)
            || !Rewards.TryPay(currency, amount, TransactionSource.UniX_Talent, token)
        )
            return false;
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixUnlockTalent($"{talent.Row}{(int)talent.Side}", token);
        SetTalentActive(talent, true);
        SaveUnlocked();
        InvokeTalent();
        HasNewWeapon |= talent.Action == TALENT_ACTION.UNLOCK_WEAPON;
        return true;
    }

    static void SetTalentActive(UniverseXTalentSO talent, bool isBought) =>
        DecodeData.Set(BoughtKeys[(int)talent.Side] + talent.Row, isBought ? 1 : 0);

    /// <summary>Stores which talents can be bought, because the save has fields for it.</summary>
    static void SaveUnlocked()
    {
        foreach (UniverseXTalentSO talent in All)
            DecodeData.Set(OpenKeys[(int)talent.Side] + talent.Row, IsOpen(talent) ? 1 : 0);
    }

    /// <summary>
    /// Recalculates the effects of all bought talents on the ship and its weapons. It can be called at any time outside
    /// a run.
    /// </summary>
    public static void InvokeTalent()
    {
        Array.Fill(Mode.WeaponLevels, 1);
        Ship.ClearTalentSkills();
        Ship.TalentATKBonus = 0;
        Ship.TalentHITBonus = 0;
        Ship.TalentEVADEBonus = 0;
        Ship.TalentHPBonus = 0;
        foreach (UniverseXTalentSO talent in All.Where(IsBought))
            Apply(talent);
        Ship.ShipClass = Mode.GetShipClass();
        Ship.UpdateStats();
    }

    static void Apply(UniverseXTalentSO talent)
    {
        float amount = talent.StatNum;
        switch (talent.Action)
        {
            case TALENT_ACTION.ADD_ATK:
                Ship.TalentATKBonus += amount;
                break;
            case TALENT_ACTION.ADD_HIT:
                Ship.TalentHITBonus += amount;
                break;
            case TALENT_ACTION.ADD_EVADE:
                Ship.TalentEVADEBonus += amount;
                break;
            case TALENT_ACTION.ADD_HP:
                Ship.TalentHPBonus += (int)amount;
                break;
            case TALENT_ACTION.ADD_TALENT_SKILL:
                Ship.AddTalentSkill((CONSTANTS.TALENT_SKILL)(int)amount);
                break;
            case TALENT_ACTION.ADD_ACTIVE_SKILL:
                Ship.TalentActiveSkill.Add((int)amount);
                break;
            case TALENT_ACTION.UNLOCK_WEAPON:
                Mode.SetWeaponUnlock((int)amount, true);
                break;
            default:
                Mode.WeaponLevels[talent.WeaponID]++;
                break;
        }
    }

    /// <summary>Resets the tree for a new season. Only the first talent and the first weapon remain.</summary>
    public static void ResetTalentData()
    {
        foreach (UniverseXTalentSO talent in All)
            SetTalentActive(talent, false);
        SaveUnlocked();
        for (int weapon = 1; weapon < UniverseXManager.WeaponCount; weapon++)
            Mode.SetWeaponUnlock(weapon, false);
        Mode.SetEquipWeapon(1);
        InvokeTalent();
    }

    public static void UnlockAllTalent()
    {
        foreach (UniverseXTalentSO talent in All)
            SetTalentActive(talent, true);
        SaveUnlocked();
        InvokeTalent();
    }
}
