namespace Vantorix.Game;

/// <summary>
/// Rolls once per wave whether an enemy drops an evolve stone. In matches, where players rush through the waves, it
/// rolls every 30 seconds instead. At most one stone drops per battle.
/// </summary>
public partial class BattleManager
{
    const int FirstLevelWithStones = 6;

    /// <summary>After so many rolls with a ship, it gets no more stones in an endless run.</summary>
    const int MaxRollsPerShip = 10;

    /// <summary>Last wave of a campaign level.</summary>
    const int LastWave = 10;

    /// <summary>Maximum chance in a single wave, in percent.</summary>
    const float MaxWaveChance = 4;

    /// <summary>Seconds between two rolls in a match.</summary>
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

    /// <summary>Kind of the last stone that has dropped.</summary>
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
        bool isTooEarly = !Mode.IsHellMode && NewestLevel < FirstLevelWithStones;
        if (StoneDropState != StoneDrop.None || !LevelManager.HasInstance || isTooEarly)
            return;
        int interval = Mode.IsMatch
            ? (int)(Time.SecondsSinceSceneLoaded / MatchRollInterval)
            : LevelManager.Instance.WaveNumber;
        if (interval == lastRolledInterval)
            return;
        lastRolledInterval = interval;
        float chance = StoneChance(interval);
        if (EventRuns.IsBigEventActive)
            EventCoinPercent += chance;
        if (GameRandom.Range(0f, 100) < chance)
            StoneDropState = StoneDrop.Due;
    }

    /// <summary>
    /// Returns the chance of a stone in percent. Outside the campaign, it falls with every roll for the same ship, as
    /// long runs would otherwise bring any number of stones.
    /// </summary>
    internal float StoneChance(int wave)
    {
        if (Mode.IsCampaign || CurrentMission.IsRunning)
        {
            float waveChance = IsReplay
                ? ReplayChanceInWave(CurrentBattle.CampaignDifficultyIndex, wave)
                : ChanceInWave(BaseStoneChance(), wave);
            return WithStoneBonuses(waveChance);
        }
        if (Mode.IsSurvival || !(Mode.IsHellMode || Mode.IsEndless))
            return 0;
        int shipIndex = PlayerShip.Instance.GetShipIndex();
        stoneRollsByShip[shipIndex]++;
        int rolls = stoneRollsByShip[shipIndex];
        if (Mode.IsHellMode || Mode.IsMatch)
        {
            float chance = GetStoneDropChance() * Math.Max(0, 1 - 0.1f * (rolls - 1));
            return MatchRecords.IsRandomShipMatch() ? chance * RandomShipFactor : chance;
        }
        return rolls < MaxRollsPerShip ? GetStoneDropChance() / 2 : 0;
    }

    public float GetStoneDropChance() => WithStoneBonuses(BaseStoneChance());

    /// <summary>Applies the talent and pilot bonuses.</summary>
    float WithStoneBonuses(float chance)
    {
        float pilotBonus = PilotManager.Instance.SkillBonuses[(int)PilotSkill.StoneDrop];
        chance += chance * (StoneTalentBonus + pilotBonus) / 100;
        return BattlePilots.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    /// <summary>
    /// Returns the chance in percent without any bonus. In the campaign, it applies to the whole level, and elsewhere
    /// to each roll.
    /// </summary>
    float BaseStoneChance()
    {
        if (Mode.IsCampaign && CurrentBattle.Level != 0)
            return IsReplay ? ReplayChanceInLevel(CurrentBattle.CampaignDifficultyIndex) : NewLevelStoneChance();
        if (CurrentMission.IsRunning)
            return 2.5f;
        if (Mode.IsMatch)
            return StoneStock.IsMiniEventRunning(MiniEvent.InfinityStone) ? 6 : 3;
        if (Mode.IsEndless)
            return 2;
        if (!Mode.IsHellMode)
            return 0;
        return CurrentBattle.Level < NewestPlanetLevel ? 3 : 5;
    }

    /// <summary>
    /// Returns the chance in a new level. It is higher for the first few stones collected with a ship.
    /// </summary>
    static float NewLevelStoneChance()
    {
        int ship = PlayerShip.Instance.GetShipIndex() + 1;
        int collected = SaveData.GetInt(SaveKeys.StonesCollectedInBattles + ship);
        return Math.Max(4, 10 - 2 * collected);
    }

    /// <summary>Whether the player has already passed this campaign level.</summary>
    bool IsReplay => Mode.IsCampaign && CurrentBattle.Level != 0 && CurrentBattle.Level < NewestLevel;

    /// <summary>
    /// Returns the chance in one wave, given that of the whole level. It grows towards the last wave.
    /// </summary>
    static float ChanceInWave(float chance, int wave) =>
        Math.Min(3 * chance / Math.Max(1, LastWave + 1 - wave), MaxWaveChance);

    /// <summary>
    /// Returns the chance in a level that was passed before. It falls by 0.1 percentage points for each level that the
    /// player has unlocked beyond this one.
    /// </summary>
    float ReplayChanceInLevel(int difficulty)
    {
        int reached = difficulty == 0 ? NewestLevel : LastLevelUnlockedAt(NewestLevel, difficulty);
        return Math.Max(0, 2 + 0.5f * difficulty - 0.1f * Math.Max(0, reached - CurrentBattle.Level));
    }

    /// <summary>
    /// Returns the chance in a wave of such a level. It is always higher than on any easier difficulty, at least by the
    /// bonus that players see when they select the difficulty.
    /// </summary>
    float ReplayChanceInWave(int difficulty, int wave)
    {
        float highest = 0;
        for (int easier = 0; easier <= difficulty; easier++)
        {
            float chance =
                ChanceInWave(ReplayChanceInLevel(easier), wave)
                * (100 + StoneBonusPercent * difficulty)
                / (100 + StoneBonusPercent * easier);
            highest = Math.Max(highest, chance);
        }
        return highest;
    }

    /// <summary>
    /// Returns the last level at which the player has enough stars for a difficulty; 0 if they suffice at every level.
    /// </summary>
    int LastLevelUnlockedAt(int newestLevel, int difficulty)
    {
        for (int level = 1; level < newestLevel; level++)
        {
            if (AllLevelStars < StarRequirement.Required(level, difficulty))
                return level - 1;
        }
        return 0;
    }

    /// <summary>
    /// Returns whether a stone may drop. This gets less likely the more stones have dropped today, both of this kind
    /// and in total.
    /// </summary>
    public bool RollDailyStoneLimit(int stone)
    {
        int droppedOfKind = StoneStock.GetDroppedToday(stone);
        int droppedInTotal = Enumerable.Range(1, 10).Sum(StoneStock.GetDroppedToday);
        int chanceByKind = droppedOfKind < 3 ? 100 : Math.Max(10, 100 - 20 * (droppedOfKind - 2));
        int chanceByTotal = droppedInTotal < 3 ? 100 : Math.Max(10, 100 - 5 * (droppedInTotal - 2));
        bool passesTotal = GameRandom.Range(0f, 100) < chanceByTotal;
        bool passesKind = GameRandom.Range(0f, 100) < chanceByKind;
        return passesTotal && passesKind;
    }
}
