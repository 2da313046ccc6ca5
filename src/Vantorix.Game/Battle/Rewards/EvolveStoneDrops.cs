namespace Vantorix.Game;

public enum StoneDropState
{
    /// <summary>No wave has rolled a stone yet.</summary>
    None,

    /// <summary>The next suitable enemy or rock may drop it.</summary>
    Due,
    Dropped,
}

/// <summary>
/// Rolls once per wave whether an enemy drops an evolve stone. In matches, where players rush through the waves, it
/// rolls every 30 seconds instead. At most one stone drops per battle.
/// </summary>
public sealed class EvolveStoneDrops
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
    /// Returns the extra drop chance on a difficulty, in percent of the normal chance. Shown when the player selects a
    /// difficulty.
    /// </summary>
    public static int GetBonusPercent(int difficulty) => 30 * (difficulty - Difficulties.Normal);

    public StoneDropState State;

    /// <summary>Kind of the last stone that has dropped.</summary>
    public int DroppedKind;

    /// <summary>
    /// Sum of the chances of all rolls while an event is running. It determines how many event coins the battle pays.
    /// </summary>
    public float EventCoinPercent { get; private set; }

    // The player's progress at the start of the battle.
    int newestLevel;
    int newestPlanetLevel;

    /// <summary>The player's stars, which unlock the difficulties.</summary>
    internal int LevelStars;

    /// <summary>The wave, or in matches the 30-second interval, that was last rolled for.</summary>
    int lastRolledInterval;
    readonly ShipTable<int> rollsByShip = new(BattleManager.ShipSlots);

    /// <summary>Reads how far the player has come, because the chances depend on it.</summary>
    public void ReadProgress()
    {
        LevelStars = CampaignRecords.CountAllStars();
        newestLevel = CampaignRecords.GetHighestOpenLevel(0);
        newestPlanetLevel = ProtectedData.Get(SaveKeys.PlanetLevel, 0);
    }

    /// <summary>Rolls for a stone if a new wave has begun. Called in every frame.</summary>
    public void Update(BattleMode mode)
    {
        bool isTooEarly = !mode.IsHellMode && newestLevel < FirstLevelWithStones;
        if (State != StoneDropState.None || !LevelManager.HasInstance || isTooEarly)
            return;
        int interval = mode.IsMatch
            ? (int)(Time.SecondsSinceSceneLoaded / MatchRollInterval)
            : LevelManager.Instance.WaveNumber;
        if (interval == lastRolledInterval)
            return;
        lastRolledInterval = interval;
        float chance = GetWaveChance(mode, interval);
        if (EventRuns.IsBigEventActive)
            EventCoinPercent += chance;
        if (GameRandom.Range(0f, 100) < chance)
            State = StoneDropState.Due;
    }

    /// <summary>
    /// Draws the kind of the stone that is due. Returns whether it drops. If not, the battle has no stone at all.
    /// </summary>
    public bool RollDueStone()
    {
        State = StoneDropState.Dropped;
        DroppedKind = StoneStock.PickForBattle(TheShip.Number);
        return RollDailyLimit(DroppedKind);
    }

    /// <summary>
    /// Returns whether a stone may drop. This gets less likely the more stones have dropped today, both of this kind
    /// and in total.
    /// </summary>
    static bool RollDailyLimit(int kind)
    {
        int droppedOfKind = StoneStock.GetDroppedToday(kind);
        int droppedInTotal = Enumerable.Range(1, 10).Sum(StoneStock.GetDroppedToday);
        bool passesTotal = GameRandom.Range(0f, 100) < GetDailyChance(droppedInTotal, lossPerStone: 5);
        bool passesKind = GameRandom.Range(0f, 100) < GetDailyChance(droppedOfKind, lossPerStone: 20);
        return passesTotal && passesKind;
    }

    /// <summary>Returns a chance in percent. It falls with each stone after the second one, but not below 10.</summary>
    static int GetDailyChance(int dropped, int lossPerStone) => Math.Clamp(100 - lossPerStone * (dropped - 2), 10, 100);

    /// <summary>
    /// Returns the chance of a stone in percent. Outside the campaign, it falls with every roll for the same ship, as
    /// long runs would otherwise bring any number of stones.
    /// </summary>
    internal float GetWaveChance(BattleMode mode, int wave)
    {
        if (mode.IsCampaign || CurrentMission.IsRunning)
        {
            float waveChance = IsReplay(mode)
                ? GetWaveReplayChance(CurrentBattle.CampaignDifficulty, wave)
                : GetWaveShare(GetBaseChance(mode), wave);
            return ApplyBonuses(waveChance);
        }
        // Matches are endless, too.
        bool hasStones = mode.IsHellMode || (mode.IsEndless && !mode.IsSurvival);
        if (!hasStones)
            return 0;
        int rolls = ++rollsByShip[PlayerShip.Instance.GetCurrentShip()];
        if (mode.IsHellMode || mode.IsMatch)
        {
            float chance = GetChanceBeforeRolls(mode) * Math.Max(0, 1 - 0.1f * (rolls - 1));
            return MatchRecords.IsRandomShipMatch() ? chance * RandomShipFactor : chance;
        }
        return rolls < MaxRollsPerShip ? GetChanceBeforeRolls(mode) / 2 : 0;
    }

    /// <summary>Returns the chance with all bonuses, before it falls with the number of rolls.</summary>
    internal float GetChanceBeforeRolls(BattleMode mode) => ApplyBonuses(GetBaseChance(mode));

    /// <summary>Applies the talent and pilot bonuses.</summary>
    float ApplyBonuses(float chance)
    {
        float pilotBonus = PilotManager.Instance.SkillBonuses[(int)PilotSkill.StoneDrop];
        chance += chance * (Talent.Of(TalentId.StoneDrop).Bonus + pilotBonus) / 100;
        return BattlePilots.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    /// <summary>
    /// Returns the chance in percent without any bonus. In the campaign, it applies to the whole level, and elsewhere
    /// to each roll.
    /// </summary>
    float GetBaseChance(BattleMode mode)
    {
        if (mode.CampaignLevel > 0)
            return IsReplay(mode) ? GetLevelReplayChance(CurrentBattle.CampaignDifficulty) : GetNewLevelChance();
        if (CurrentMission.IsRunning)
            return 2.5f;
        if (mode.IsMatch)
            return StoneStock.IsMiniEventRunning(MiniEvent.InfinityStone) ? 6 : 3;
        if (mode.IsEndless)
            return 2;
        if (!mode.IsHellMode)
            return 0;
        return CurrentBattle.Level < newestPlanetLevel ? 3 : 5;
    }

    /// <summary>
    /// Returns the chance in a new level. It is higher for the first few stones collected with a ship.
    /// </summary>
    static float GetNewLevelChance()
    {
        int ship = PlayerShip.Instance.GetCurrentShip();
        int collected = SaveData.GetInt(SaveKeys.StonesCollectedInBattles + ship);
        return Math.Max(4, 10 - 2 * collected);
    }

    /// <summary>Whether the player has already passed this campaign level.</summary>
    bool IsReplay(BattleMode mode) => mode.CampaignLevel > 0 && mode.CampaignLevel < newestLevel;

    /// <summary>
    /// Returns the chance in one wave, given that of the whole level. It grows towards the last wave.
    /// </summary>
    static float GetWaveShare(float chance, int wave) =>
        Math.Min(3 * chance / Math.Max(1, LastWave + 1 - wave), MaxWaveChance);

    /// <summary>
    /// Returns the chance in a level that was passed before. It falls by 0.1 percentage points for each level that the
    /// player has unlocked beyond this one.
    /// </summary>
    float GetLevelReplayChance(int difficulty)
    {
        int reached = difficulty == Difficulties.Normal ? newestLevel : GetLastUnlockedLevel(difficulty);
        int stepsAboveNormal = difficulty - Difficulties.Normal;
        return Math.Max(0, 2 + 0.5f * stepsAboveNormal - 0.1f * Math.Max(0, reached - CurrentBattle.Level));
    }

    /// <summary>
    /// Returns the chance in a wave of such a level. It is always higher than on any easier difficulty, at least by the
    /// bonus that players see when they select the difficulty.
    /// </summary>
    float GetWaveReplayChance(int difficulty, int wave)
    {
        float highest = 0;
        for (int easier = Difficulties.Normal; easier <= difficulty; easier++)
        {
            float chance =
                GetWaveShare(GetLevelReplayChance(easier), wave)
                * (100 + GetBonusPercent(difficulty))
                / (100 + GetBonusPercent(easier));
            highest = Math.Max(highest, chance);
        }
        return highest;
    }

    /// <summary>
    /// Returns the last level at which the player has enough stars for a difficulty; 0 if they suffice at every level.
    /// </summary>
    int GetLastUnlockedLevel(int difficulty)
    {
        for (int level = 1; level < newestLevel; level++)
        {
            if (LevelStars < StarRequirement.GetRequiredStars(level, difficulty))
                return level - 1;
        }
        return 0;
    }
}
