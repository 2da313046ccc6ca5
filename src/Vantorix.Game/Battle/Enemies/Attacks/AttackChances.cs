namespace Vantorix.Game;

/// <summary>
/// How likely a wave enemy is to have each special attack, in percent. This depends on the mode, the level and the
/// wave.
/// </summary>
/// <param name="AimedDive">Chance that a dive aims at the ship.</param>
/// <param name="DeathShot">Chance that the enemy fires when it dies.</param>
readonly record struct AttackChances(float Dive = 0, float AimedDive = 0, float Teleport = 0, float DeathShot = 0)
{
    /// <summary>Returns the chances of an enemy that comes now. Some levels draw them at random.</summary>
    public static AttackChances Choose()
    {
        if (BattleManager.Instance is not { } battle)
            return default;
        AttackChances chances = ChooseForMode(battle);
        bool isDroneMission = CurrentMission.IsRunning && CurrentMission.IsForDrone;
        return isDroneMission ? chances.AdaptToDroneMission() : chances;
    }

    static AttackChances ChooseForMode(BattleManager battle)
    {
        int wave = LevelManager.CurrentWaveNumber;
        if (battle.Mode.IsCampaign)
            return ChooseForCampaign();
        if (battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch)
            return new AttackChances(Dive: wave, AimedDive: wave, DeathShot: wave);
        if (battle.Mode.IsTournament)
            return new AttackChances(DeathShot: Math.Min(wave, 30));
        if (battle.Mode.IsEndless)
        {
            float chance = Math.Min(0.2f * wave, 20);
            return new AttackChances(Dive: chance, AimedDive: chance, DeathShot: chance);
        }
        return default;
    }

    static AttackChances ChooseForCampaign()
    {
        float chance = CurrentBattle.Level switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        bool isHarder = CurrentBattle.CampaignDifficulty != Difficulties.Normal;
        AttackChances chances = new(Teleport: chance, DeathShot: isHarder ? chance + 5 : chance);
        // On the highest difficulty, half of the enemies may dive.
        bool canDive = CurrentBattle.CampaignDifficulty == Difficulties.Crazy && GameRandom.Range(0, 2) == 0;
        return canDive ? chances with { Dive = 14, AimedDive = 20 } : chances;
    }

    AttackChances AdaptToDroneMission()
    {
        int passedSteps = CurrentMission.DroneMissionStep - 1;
        if (passedSteps == 0)
            return this with { AimedDive = Dive };
        float teleport = passedSteps * (CurrentMission.DroneMissionNumber - 1) + 10;
        float dive = Math.Min(teleport, 20);
        return this with { Dive = dive, AimedDive = dive, Teleport = teleport };
    }

    /// <summary>Returns true with the given chance in percent. A chance of 0 draws no random number.</summary>
    public static bool Roll(float chance) => chance != 0 && GameRandom.Range(0f, 101f) <= chance;
}
