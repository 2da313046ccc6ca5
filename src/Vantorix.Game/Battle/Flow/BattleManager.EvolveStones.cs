namespace Vantorix.Game;

/// <summary>
/// Rolls once per wave whether an enemy drops an evolve stone. In matches, where players rush through the waves, it
/// rolls every 30 seconds instead. At most one stone drops per battle.
/// </summary>
public partial class BattleManager
{
    const int FirstLevelWithStones = 6;
    const int MaxRollsPerShip = 10;
    const int LastWave = 10;
    const float MaxWaveChance = 4;
    const float MatchRollInterval = 30;
    const float RandomShipFactor = 1.3f;

    /// <summary>
    /// Extra drop chance per difficulty step, in percent of the normal chance. Shown when the player selects a
    /// difficulty.
    /// </summary>
    public const int StoneBonusPercent = 30;

    public enum StoneDrop
    {
        /// <summary>No wave has rolled a stone yet.</summary>
        None = 0,

        /// <summary>The next suitable enemy or rock may drop it.</summary>
        Due = 1,
        Dropped = 2,
    }

    public StoneDrop StoneDropState;
    public int DroppedStoneKind;

    /// <summary>
    /// Sum of the chances of all rolls while an event is running. It determines how many event coins the battle pays.
    /// </summary>
    public float EventCoinPercent;

    /// <summary>The wave, or in matches the 30-second interval, that was last rolled for.</summary>
    int lastRolledInterval;
    readonly int[] stoneRollsByShip = new int[ShipSlots];

    void RollEvolveStone()
    {
        if (
            StoneDropState != StoneDrop.None
            || !LevelManager.InstanceExists
            || (!IsHellMode && NewestLevel < FirstLevelWithStones)
        )
            return;
        int wave = IsPvP ? (int)(Time.SinceSceneLoaded / MatchRollInterval) : LevelManager.Instance.WaveNumber;
        if (wave == lastRolledInterval)
            return;
        lastRolledInterval = wave;
        float chance = StoneChance(wave);
        if (PlayerState.IsBigEventActive)
            EventCoinPercent += chance;
        if (GameRandom.Range(0f, 100) < chance)
            StoneDropState = StoneDrop.Due;
    }

    /// <summary>
    /// Returns the chance of a stone in percent. Outside the campaign it falls with every roll made in the same ship,
    /// so that long runs do not pay endlessly.
    /// </summary>
    internal float StoneChance(int wave)
    {
        if (IsCampaign || PlayerState.IsMission)
        {
            float waveChance = IsReplay
                ? ReplayStoneChance(CampaignDifficultyIndex, wave)
                : ChanceInWave(BaseStoneChance(), wave);
            return WithStoneBonuses(waveChance);
        }
        if (IsSurvival || !(IsHellMode || IsEndless))
            return 0;
        int rolls = ++stoneRollsByShip[PlayerShip.Instance.GetShipIndex()];
        if (IsHellMode || IsPvP)
        {
            float chance = GetStoneDropChance() * Math.Max(0, 1 - 0.1f * (rolls - 1));
            return PlayerState.IsRandomShipMatch() ? chance * RandomShipFactor : chance;
        }
        return rolls < MaxRollsPerShip ? GetStoneDropChance() / 2 : 0;
    }

    public float GetStoneDropChance() => WithStoneBonuses(BaseStoneChance());

    /// <summary>Applies the talent and pilot bonuses.</summary>
    float WithStoneBonuses(float chance)
    {
        float pilotBonus = PilotManager.Instance.SkillBonuses[(int)PilotSkill.INCREASE_STONE_DROP];
        chance += chance * (StoneTalentBonus + pilotBonus) / 100;
        return PlayerController.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    float BaseStoneChance()
    {
        if (IsCampaign && PlayedLevel != 0)
            return IsReplay ? ReplayStoneChance(CampaignDifficultyIndex) : NewLevelStoneChance();
        if (PlayerState.IsMission)
            return 2.5f;
        if (IsPvP)
            return PlayerState.IsMiniEventRunning(MiniEvent.INFINITY_STONE) ? 6 : 3;
        if (IsEndless)
            return 2;
        if (!IsHellMode)
            return 0;
        return PlayedLevel < NewestHeroLevel ? 3 : 5;
    }

    /// <summary>Higher for the first few stones collected with a ship.</summary>
    static float NewLevelStoneChance() =>
        Math.Max(
            4,
            10 - 2 * SaveData.GetInt(SaveKeys.StonesCollectedInBattles + (PlayerShip.Instance.GetShipIndex() + 1))
        );

    bool IsReplay => IsCampaign && PlayedLevel != 0 && PlayedLevel < NewestLevel;

    static float ChanceInWave(float chance, int wave) =>
        Math.Min(3 * chance / Math.Max(1, LastWave + 1 - wave), MaxWaveChance);

    /// <summary>Falls by 0.1 percentage points for each level that the player has unlocked beyond this one.</summary>
    float ReplayStoneChance(int difficulty)
    {
        int reached = difficulty == 0 ? NewestLevel : LastLevelUnlockedAt(NewestLevel, difficulty);
        return Math.Max(0, 2 + 0.5f * difficulty - 0.1f * Math.Max(0, reached - PlayedLevel));
    }

    /// <summary>
    /// Guarantees the advertised bonus over every easier difficulty, however many levels the player's stars unlock at
    /// each.
    /// </summary>
    float ReplayStoneChance(int difficulty, int wave) =>
        Enumerable
            .Range(0, difficulty + 1)
            .Max(easier =>
                ChanceInWave(ReplayStoneChance(easier), wave)
                * (100 + StoneBonusPercent * difficulty)
                / (100 + StoneBonusPercent * easier)
            );

    /// <summary>
    /// Returns the last level at which the player's stars unlock a difficulty; 0 when they unlock it at every level.
    /// </summary>
    int LastLevelUnlockedAt(int currentLevel, int difficulty)
    {
        for (int level = 1; level < currentLevel; level++)
        {
            if (AllLevelStars < StarRequirement.Required(level, difficulty))
                return level - 1;
        }
        return 0;
    }

    /// <summary>
    /// Rolls whether a stone may still drop. The chance falls with the stones already dropped today, both of this kind
    /// and in total.
    /// </summary>
    public bool RollDailyStoneLimit(int stone)
    {
        int droppedOfKind = PlayerState.GetStonesDroppedToday(stone);
        int droppedInTotal = Enumerable.Range(1, 10).Sum(PlayerState.GetStonesDroppedToday);
        int chanceByKind = droppedOfKind < 3 ? 100 : Math.Max(10, 100 - 20 * (droppedOfKind - 2));
        int chanceByTotal = droppedInTotal < 3 ? 100 : Math.Max(10, 100 - 5 * (droppedInTotal - 2));
        bool passesTotal = GameRandom.Range(0f, 100) < chanceByTotal;
        bool passesKind = GameRandom.Range(0f, 100) < chanceByKind;
        return passesTotal && passesKind;
    }
}
