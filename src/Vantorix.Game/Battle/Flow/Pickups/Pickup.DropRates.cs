namespace Vantorix.Game;

/// <summary>How often pickups drop, and which ones.</summary>
public partial class Pickup
{
    /// <summary>Minimum seconds between two ships.</summary>
    const float ShipGap = 7;

    /// <summary>Minimum seconds between two super modes.</summary>
    const float SuperGap = 12;

    /// <summary>Minimum seconds between two other pickups in the daily challenge.</summary>
    const float DailyGap = 0.8f;

    const int PowerUpPercent = 40;

    /// <summary>Minimum seconds between two ordinary drops from enemies and from rocks, by campaign level.</summary>
    static readonly (int BelowLevel, float Enemy, float Rock)[] Gaps =
    [
        (10, 0.5f, 2),
        (20, 1, 4),
        (int.MaxValue, 1, 6),
    ];

    /// <summary>
    /// Returns whether a pickup may drop now, and remembers the time if so. Ships, super modes and all others have a
    /// minimum gap each.
    /// </summary>
    public static bool TryClaimDrop(int type, bool isFromRock)
    {
        float gap = GetGap(type, isFromRock);
        if (IsNormalShip(type))
            return TryRestartTimer(ref DropCounters.LastShipDropRealTime, gap);
        if (type == SuperMode)
            return TryRestartTimer(ref DropCounters.LastSuperDropRealTime, gap);
        return TryRestartTimer(ref DropCounters.LastBonusDropRealTime, gap);
    }

    static bool TryRestartTimer(ref float lastDropTime, float gap)
    {
        float now = (float)Time.UnscaledNow;
        if (now - lastDropTime < gap)
            return false;
        lastDropTime = now;
        return true;
    }

    /// <summary>Returns the minimum number of seconds since the last drop of this kind.</summary>
    static float GetGap(int type, bool isFromRock)
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch || battle.Mode.IsTeam)
            return GetMatchGap(type);
        if (IsNormalShip(type))
            return ShipGap;
        if (type == SuperMode)
            return SuperGap;
        if (battle.Mode.IsDailyChallenge)
            return DailyGap;
        bool isCampaign = battle.GetModeId() == BattleModeId.Campaign;
        (_, float enemyGap, float rockGap) = isCampaign
            ? Array.Find(Gaps, static gaps => CurrentBattle.Level < gaps.BelowLevel)
            : Gaps[^1];
        return isFromRock ? rockGap : enemyGap;
    }

    /// <summary>
    /// Returns the gap in a match. It grows with the stakes that the player has won today, up to a maximum.
    /// </summary>
    static float GetMatchGap(int type)
    {
        const float MinShipGap = 5;
        const float MinSuperGap = 10;
        const float MinOtherGap = 1.5f;
        const float MaxExtra = 5;
        const float MaxOtherExtra = 1.5f;
        float won = StakeWinnings.WonToday;
        float extra = Math.Clamp(won / 5, 0, MaxExtra);
        if (IsNormalShip(type))
            return MinShipGap + Math.Min(extra + MatchDifficulty.ShipCooldownBonusSeconds, MaxExtra);
        if (type == SuperMode)
            return MinSuperGap + extra;
        return MinOtherGap + Math.Clamp(won / 15, 0, MaxOtherExtra);
    }

    /// <summary>
    /// Returns the type of an ordinary drop, or <see cref="Nothing"/>. Power-ups only drop until the ship has full
    /// power.
    /// </summary>
    public static int PickOrdinaryDrop(int ship, int weaponPower)
    {
        BattleMode mode = BattleManager.Instance.Mode;
        if (!mode.Ship.CanChange)
            return PowerUp;
        DropRules rules = mode.Drops;
        bool hasFullPower = weaponPower >= WeaponPower.GetCap(ship);
        if (!hasFullPower && rules.BossPickups != BossPickups.Ships && GameRandom.Range(0, 100) < PowerUpPercent)
            return PowerUp;
        return PickShipDrop(GetUnlockedShipFlags(rules.BorrowedShips), ship);
    }
}
