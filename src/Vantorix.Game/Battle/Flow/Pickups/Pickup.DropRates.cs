namespace Vantorix.Game;

/// <summary>How often pickups drop, and which ones.</summary>
public partial class Pickup
{
    /// <summary>
    /// Minimum seconds between two ships, between two super modes, and between other pickups in the daily challenge.
    /// </summary>
    const float ShipGap = 7;
    const float SuperGap = 12;
    const float DailyGap = 0.8f;

    /// <summary>In matches, up to this many seconds are added.</summary>
    const float MaxExtraGap = 5;

    const int PowerUpPercent = 40;

    /// <summary>Minimum seconds between two ordinary drops from enemies and from rocks, by campaign level.</summary>
    static readonly (int Below, float Enemy, float Rock)[] Gaps = [(10, 0.5f, 2), (20, 1, 4), (int.MaxValue, 1, 6)];

    /// <summary>
    /// Returns whether enough time has passed since the last pickup of that class, and restarts its timer if so.
    /// </summary>
    public static bool TryClaimDrop(int type, bool isStone)
    {
        GameContext context = GameContext.Instance;
        ref float last = ref context.LastBonusDropTime;
        if (IsNormalShip(type))
            last = ref context.LastShipDropTime;
        else if (type == SuperMode)
            last = ref context.LastSuperDropTime;
        float now = (float)Time.NowIncludingPauses;
        if (now - last < GapOf(type, isStone))
            return false;
        last = now;
        return true;
    }

    static float GapOf(int type, bool isStone)
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch || battle.IsTeamMatch)
            return MatchGapOf(type);
        if (IsNormalShip(type))
            return ShipGap;
        if (type == SuperMode)
            return SuperGap;
        if (battle.IsDailyChallenge)
            return DailyGap;
        int level = battle.GetGameMode() == GamePlayMode.Campaign ? BattleManager.PlayedLevel : int.MaxValue - 1;
        (_, float enemy, float rock) = Array.Find(Gaps, gap => level < gap.Below);
        return isStone ? rock : enemy;
    }

    /// <summary>In matches, the gap grows with the stakes that the player has won today.</summary>
    static float MatchGapOf(int type)
    {
        float won = BetWinnings.WonToday;
        float extra = Math.Clamp(won / 5, 0, MaxExtraGap);
        if (IsNormalShip(type))
            return 5 + Math.Min(extra + MatchDifficulty.ShipCooldownBonusSeconds, MaxExtraGap);
        if (type == SuperMode)
            return 10 + extra;
        return 1.5f + Math.Clamp(won / 15, 0, 1.5f);
    }

    /// <summary>Whether the ship cannot be changed, because a mission requires it or because it is on trial.</summary>
    static bool IsShipFixed => PlayerState.IsMission || BattleManager.Instance.IsTrial;

    /// <summary>
    /// Returns the type of an ordinary drop, or <see cref="Nothing"/>. Power-ups only drop until the ship has full
    /// power.
    /// </summary>
    public static int PickOrdinaryDrop(int typeBullet, int levelBullet)
    {
        BattleManager battle = BattleManager.Instance;
        if (IsShipFixed)
            return PowerUp;
        bool hasFullPower = levelBullet >= PlayerController.PowerCapOf(typeBullet + 1);
        if (!hasFullPower && !battle.IsBossCampaign && GameRandom.Range(0, 100) < PowerUpPercent)
            return PowerUp;
        return PickShipDrop(GetUnlockedShipFlags(battle.IsPvP), typeBullet);
    }
}
