namespace Vantorix.Game;

/// <summary>How often pickups drop, and which ones.</summary>
public partial class BonusController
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
    public static bool IsDropBonusTimePass(int type, bool isStone)
    {
        GameContext context = GameContext.Instance;
        ref float last = ref context.lastSpawnBonusTime;
        if (IsShip(type))
            last = ref context.lastSpawnShipTime;
        else if (type == SUPER_ITEM_INDEX)
            last = ref context.lastSpawnSuperTime;
        float now = (float)Time.UnscaledNow;
        if (now - last < GapOf(type, isStone))
            return false;
        last = now;
        return true;
    }

    static float GapOf(int type, bool isStone)
    {
        GameManager battle = GameManager.Instance;
        if (battle.multiPlayer || battle.fourPvP || battle.pvpTeam)
            return MatchGapOf(type);
        if (IsShip(type))
            return ShipGap;
        if (type == SUPER_ITEM_INDEX)
            return SuperGap;
        if (battle.isDailyChallenge)
            return DailyGap;
        int level = battle.GetGameMode() == GamePlayMode.Campaign ? GameManager.levelScene : int.MaxValue - 1;
        (_, float enemy, float rock) = Array.Find(Gaps, gap => level < gap.Below);
        return isStone ? rock : enemy;
    }

    /// <summary>In matches, the gap grows with the stakes that the player has won today.</summary>
    static float MatchGapOf(int type)
    {
        float won = BetWinnings.Won;
        float extra = Math.Clamp(won / 5, 0, MaxExtraGap);
        if (IsShip(type))
            return 5 + Math.Min(extra + RoomManager.impactAdditionShipCooldown, MaxExtraGap);
        if (type == SUPER_ITEM_INDEX)
            return 10 + extra;
        return 1.5f + Math.Clamp(won / 15, 0, 1.5f);
    }

    /// <summary>Whether the ship cannot be changed, because a mission requires it or because it is on trial.</summary>
    static bool IsShipFixed => ItemManager.isSpecialMode || GameManager.Instance.isTrial;

    /// <summary>
    /// Returns the type of an ordinary drop, or <see cref="NOTHING"/>. Power-ups only drop until the ship has full
    /// power.
    /// </summary>
    public static int GetRandomType(int typeBullet, int levelBullet)
    {
        GameManager battle = GameManager.Instance;
        if (IsShipFixed)
            return BULLET_ITEM_INDEX;
        bool hasFullPower = levelBullet >= PlayerController.PowerCapOf(typeBullet + 1);
        if (!hasFullPower && !battle.bossCampaign && Rng.Range(0, 100) < PowerUpPercent)
            return BULLET_ITEM_INDEX;
        return GetRandomShip(GetUnlockedShips(battle.isPvP), typeBullet);
    }
}
