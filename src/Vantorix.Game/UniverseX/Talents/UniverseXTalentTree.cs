using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The talent tree of the roguelite mode, which is empty again in each season. The main branch is in the middle. On
/// every fourth row, a short branch starts on each side. To learn a talent, the player needs the one before it on its
/// branch. The save only contains which talents were learned, and their effects are calculated from that.
/// </summary>
public static class UniverseXTalentTree
{
    const int RowsPerBranch = 4;

    /// <summary>
    /// Keys in the save for whether a talent was learned, by <see cref="TalentSide"/>. The row of the talent follows.
    /// </summary>
    static readonly string[] LearnedKeys =
    [
        SaveKeys.UniverseRightTalentLearned,
        SaveKeys.UniverseLeftTalentLearned,
        SaveKeys.UniverseMiddleTalentLearned,
    ];

    /// <summary>
    /// The same for whether it can be learned. Saves contain these values, although the game never reads them.
    /// </summary>
    static readonly string[] CanBeLearnedKeys =
    [
        SaveKeys.UniverseRightTalentCanBeLearned,
        SaveKeys.UniverseLeftTalentCanBeLearned,
        SaveKeys.UniverseMiddleTalentCanBeLearned,
    ];

    static UniverseXTalent[]? all;

    static UniverseXTalentTree() => World.OnReset(static () => HasNewWeapon = false);

    public static UniverseXTalent[] All => all ??= [.. DataTable.Read("UniverseX/Talents", ReadRow)];

    public static int RowCount => All[^1].Row + 1;

    static UniverseXManager Mode => UniverseXManager.Instance;
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    /// <summary>
    /// Reads a row of the table, such as "1 Left AddAttack 1 sapphires": a talent on the left that is paid in
    /// sapphires. Talents on the right always are, so the last word is missing there.
    /// </summary>
    static UniverseXTalent ReadRow(string[] columns)
    {
        int row = int.Parse(columns[0], CultureInfo.InvariantCulture);
        TalentSide side = Enum.Parse<TalentSide>(columns[1]);
        TalentAction action = Enum.Parse<TalentAction>(columns[2]);
        float value = float.Parse(columns[3], CultureInfo.InvariantCulture);
        bool isMarkedWithSapphires = columns.Length > 4;
        return new(row, side, action, value, side == TalentSide.Right || isMarkedWithSapphires);
    }

    public static UniverseXTalent? Find(int row, TalentSide side) =>
        Array.Find(All, talent => talent.Row == row && talent.Side == side);

    /// <summary>Returns whether the player has the talent. Every player has the first one.</summary>
    public static bool IsLearned(UniverseXTalent talent) =>
        talent is { Row: 0, Side: TalentSide.Middle }
        || ProtectedData.Get(LearnedKeys[(int)talent.Side] + talent.Row) == 1;

    /// <summary>Returns whether the player has the talent that must be learned before this one.</summary>
    public static bool IsPrerequisiteLearned(UniverseXTalent talent) =>
        talent.Row == 0 || (FindPrerequisite(talent) is { } prerequisite && IsLearned(prerequisite));

    /// <summary>Returns the talent that has to be learned first.</summary>
    public static UniverseXTalent? FindPrerequisite(UniverseXTalent talent)
    {
        bool startsSideBranch = talent.Side != TalentSide.Middle && talent.Row % RowsPerBranch == 0;
        return startsSideBranch ? Find(talent.Row, TalentSide.Middle) : Find(talent.Row - 1, talent.Side);
    }

    /// <summary>Returns the row that unlocks a weapon; 0 for the first weapon, which the player always has.</summary>
    /// <param name="weapon">Number of the weapon, from 1.</param>
    public static int GetWeaponRow(int weapon)
    {
        UniverseXTalent? unlock = Array.Find(All, talent => talent.UnlockedWeapon == weapon);
        return unlock?.Row ?? 0;
    }

    /// <summary>The highest row that the player has in the main branch.</summary>
    public static int HighestRow =>
        All.Last(static talent => talent.Side == TalentSide.Middle && IsLearned(talent)).Row;

    /// <summary>Whether there is a talent that the player can learn now, and should.</summary>
    public static bool HasTalentWorthLearning => Array.Exists(All, IsWorthLearning);

    /// <summary>
    /// Whether the player can learn the talent now: it is still missing, its prerequisite is not, and the player can
    /// pay for it.
    /// </summary>
    static bool CanLearnNow(UniverseXTalent talent) =>
        Rewards.GetOwnedAmount(talent.Price.Currency) >= talent.Price.Amount
        && !IsLearned(talent)
        && IsPrerequisiteLearned(talent);

    /// <summary>
    /// Whether the player can learn the talent now, and should. Upgrades of weapons cost sapphires, which are too rare
    /// to spend them on a weapon that is not equipped.
    /// </summary>
    static bool IsWorthLearning(UniverseXTalent talent) =>
        (talent.UpgradedWeapon == 0 || talent.UpgradedWeapon == Mode.Weapons.Equipped) && CanLearnNow(talent);

    /// <summary>
    /// The suggested talent: the next one in the main branch, or another one while that is too expensive.
    /// </summary>
    public static UniverseXTalent SuggestedTalent
    {
        get
        {
            UniverseXTalent next = Find(Math.Min(HighestRow + 1, RowCount - 1), TalentSide.Middle)!;
            if (CanLearnNow(next))
                return next;
            return Array.Find(All, IsWorthLearning) ?? next;
        }
    }

    /// <summary>Whether a weapon was unlocked that the player has not looked at yet.</summary>
    public static bool HasNewWeapon { get; set; }

    public static bool TryLearn(UniverseXTalent talent)
    {
        string token = BindingTokens.Create();
        if (IsLearned(talent) || !IsPrerequisiteLearned(talent))
            return false;
        (RewardType currency, int amount) = talent.Price;
        if (!Rewards.TryPay(currency, amount, TransactionSource.UniX_Talent, token))
            return false;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseTalentUnlocked($"{talent.Row}{(int)talent.Side}", token);
        SetLearned(talent, true);
        StoreLearnableTalents();
        ApplyLearnedTalents();
        if (talent.Action == TalentAction.UnlockWeapon)
            HasNewWeapon = true;
        return true;
    }

    static void SetLearned(UniverseXTalent talent, bool isLearned) =>
        ProtectedData.Set(LearnedKeys[(int)talent.Side] + talent.Row, isLearned ? 1 : 0);

    static void StoreLearnableTalents()
    {
        foreach (UniverseXTalent talent in All)
            ProtectedData.Set(CanBeLearnedKeys[(int)talent.Side] + talent.Row, IsPrerequisiteLearned(talent) ? 1 : 0);
    }

    /// <summary>
    /// Recalculates the effects of all learned talents on the ship and its weapons. Do not call it during a run.
    /// </summary>
    public static void ApplyLearnedTalents()
    {
        Array.Fill(Mode.Weapons.Levels, 1);
        Ship.ClearTalentSkills();
        Ship.TalentDamage = 0;
        Ship.TalentEffectChancePercent = 0;
        Ship.TalentEvadePercent = 0;
        Ship.TalentHealthBonus = 0;
        foreach (UniverseXTalent talent in All.Where(IsLearned))
            ApplyTalent(talent);
        Ship.ShipClass = Mode.Weapons.GetBestShipClass();
        Ship.UpdateStats();
    }

    static void ApplyTalent(UniverseXTalent talent)
    {
        switch (talent.Action)
        {
            case TalentAction.AddAttack:
                Ship.TalentDamage += talent.Value;
                break;
            case TalentAction.AddEffectChance:
                Ship.TalentEffectChancePercent += talent.Value;
                break;
            case TalentAction.AddEvasion:
                Ship.TalentEvadePercent += talent.Value;
                break;
            case TalentAction.AddHealth:
                Ship.TalentHealthBonus += (int)talent.Value;
                break;
            case TalentAction.AddTalentSkill:
                Ship.AddTalentSkill(talent.Ability);
                break;
            case TalentAction.AddActiveSkill:
                Ship.UnlockedActiveSkills.Add(talent.UnlockedSkill);
                break;
            case TalentAction.UnlockWeapon:
                Mode.Weapons.SetUnlocked(talent.UnlockedWeapon, true);
                break;
            default:
                // All other talents upgrade a weapon. Each raises its level by one.
                Mode.Weapons.Levels[talent.UpgradedWeapon]++;
                break;
        }
    }

    /// <summary>Takes away all talents and weapons except the first ones, which the player always has.</summary>
    public static void ResetTree()
    {
        const int FirstWeapon = 1;
        foreach (UniverseXTalent talent in All)
            SetLearned(talent, false);
        StoreLearnableTalents();
        for (int weapon = FirstWeapon + 1; weapon <= UniverseXWeapons.Count; weapon++)
            Mode.Weapons.SetUnlocked(weapon, false);
        Mode.Weapons.SetEquipped(FirstWeapon);
        ApplyLearnedTalents();
    }

    /// <summary>For developers and tests.</summary>
    public static void LearnAllTalents()
    {
        foreach (UniverseXTalent talent in All)
            SetLearned(talent, true);
        StoreLearnableTalents();
        ApplyLearnedTalents();
    }
}
