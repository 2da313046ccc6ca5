namespace Vantorix.Game;

/// <summary>
/// Tests the conditions of expert items. Events (On…) always count as met, because they are checked when they occur.
/// </summary>
static class ExpertConditions
{
    static PlayerController Ship => PlayerController.Instance;

    static int Wave => LevelManager.GetWaveIndex() + 1;

    static int Power => Ship.levelBull + 1;

    static bool RollChance(float percent) => Rng.Value <= percent * 0.01f * MGExpertItemManager.chanceMult;

    /// <summary>
    /// Returns whether the battle has what the item needs: two items need a pilot squad, and one needs a drone that the
    /// player owns.
    /// </summary>
    public static bool HasCrewFor(ExpertItemId item) =>
        item switch
        {
            ExpertItemId.Bomberman or ExpertItemId.ChampionSquad => UIGameplay.instance is { pilotSquadActive: > 0 },
            ExpertItemId.DroneRadar => Enumerable.Range(1, GameNumbers.MAX_DRONE).Any(Drones.IsOwned),
            _ => true,
        };

    public static bool IsMet(ExpertItem_ConditionInfo condition, ExpertItem item)
    {
        float value = condition.values.At((int)item.rarity);
        return condition.id switch
        {
            ExpertItem_ConditionId.WaveLessThan => Wave < value,
            ExpertItem_ConditionId.WaveGreaterThan => Wave > value,
            ExpertItem_ConditionId.PowerLessThan => Power < value,
            ExpertItem_ConditionId.PowerGreaterThan => Power >= value,
            ExpertItem_ConditionId.PowerIsMax => Ship.isMaxLevelBull,
            ExpertItem_ConditionId.Chance => RollChance(value),
            ExpertItem_ConditionId.ChanceMultWave => RollChance(value * Math.Clamp(Wave, 0, item.info!.waveMultMax)),
            ExpertItem_ConditionId.TimesDied => Ship.player.timesDied >= value,
            ExpertItem_ConditionId.UsingShip => condition.ships.Contains(Ship.typeBull + 1),
            ExpertItem_ConditionId.NotUsingShip => !condition.ships.Contains(Ship.typeBull + 1),
            ExpertItem_ConditionId.HasLaserWeapon => Ship.hasLaserWeapon,
            ExpertItem_ConditionId.HasNoLaser => !Ship.hasLaserWeapon,
            ExpertItem_ConditionId.HasHomingWeapon => Ship.hasHomingWeapon,
            ExpertItem_ConditionId.HasNoHoming => !Ship.hasHomingWeapon,
            ExpertItem_ConditionId.NumWavesNoShip => GameManager.Instance.numWavesNoShip >= value,
            ExpertItem_ConditionId.BossAlive => GameManager.aliveEnemies.Exists(static enemy => enemy.boss),
            ExpertItem_ConditionId.IsShipDropAllowed => !ItemManager.IsPVPRandomShip(),
            _ => true,
        };
    }
}
