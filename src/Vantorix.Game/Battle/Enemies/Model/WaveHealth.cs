namespace Vantorix.Game;

/// <summary>Adapts the health of wave enemies to the mode and the level.</summary>
static class WaveHealth
{
    /// <summary>Returns the full health of an enemy that has the health from its wave's data.</summary>
    public static float Calculate(Enemy enemy)
    {
        BattleManager? battle = BattleManager.Instance;
        float health = enemy.Health;
        // In other modes, the level is still the last one played in the campaign.
        bool isCampaignLevel = battle is { Mode.IsCampaign: true } or { Mode.IsBossCampaign: true };
        if (isCampaignLevel && CurrentBattle.Level is >= 121 and <= 128 && !enemy.IsMiniBoss)
            health *= 1.5f;
        health += health * CurrentBattle.StepsAboveNormal * 0.5f;
        if (enemy.IsFrostEnemy)
            health *= 1.5f;
        if (CurrentMission.IsForSkin)
            health *= 1.15f;
        if (CurrentMission.IsRunning && CurrentMission.IsForDrone)
            health += health * ((CurrentMission.DroneMissionStep - 1) * 0.5f + DroneMissionBonus);
        if (battle is { Mode.IsEvent: true })
            health *= CurrentBattle.Level < 13 ? 1.8f : 2.5f;
        return health;
    }

    static float DroneMissionBonus =>
        CurrentMission.DroneMissionNumber switch
        {
            1 => 1.3f,
            2 or 3 => 1.8f,
            4 or 5 => 2,
            _ => 2.5f,
        };
}
