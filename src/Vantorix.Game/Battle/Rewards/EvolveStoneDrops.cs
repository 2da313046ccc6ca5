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
/// Rolls whether an enemy drops an evolve stone, usually once per wave. At most one stone drops per battle.
/// </summary>
public sealed class EvolveStoneDrops
{
    const int FirstLevelWithStones = 6;
    const int RollsPerShipInEndlessRun = 9;

    /// <summary>Last wave of a campaign level.</summary>
    const int LastWave = 10;

    /// <summary>Maximum chance in a single wave, in percent.</summary>
    const float MaxWaveChance = 4;

    public StoneDropState State;

    /// <summary>
    /// Sum of the chances of all rolls while an event is running. It determines how many event coins the battle pays.
    /// </summary>
    public float EventCoinPercent { get; private set; }

    /// <summary>The newest campaign level at the start of the battle.</summary>
    int newestLevel;

    /// <summary>The player's stars, which unlock the difficulties.</summary>
    internal int LevelStars;

    int lastRoll;
    readonly Dictionary<int, int> rollsByShip = [];

    /// <summary>Reads how far the player has come, because the chances depend on it.</summary>
    public void ReadProgress()
    {
        LevelStars = CampaignRecords.CountAllStars();
        newestLevel = CampaignRecords.GetHighestOpenLevel(0);
    }

    /// <summary>Rolls for a stone if a new roll is due. Called in every frame.</summary>
    public void Update(BattleMode mode)
    {
        if (State != StoneDropState.None || !LevelManager.HasInstance || newestLevel < FirstLevelWithStones)
            return;
        int roll = mode.StoneRollNumber;
        if (roll == lastRoll)
            return;
        lastRoll = roll;
        float chance = CountRollAndGetChance(mode, roll);
        if (EventRuns.IsBigEventActive)
            EventCoinPercent += chance;
        if (GameRandom.Range(0f, 100) < chance)
            State = StoneDropState.Due;
    }

    /// <summary>Returns the kind of the stone that is due. Null if the battle has no stone after all.</summary>
    public int? PickDueStone()
    {
        State = StoneDropState.Dropped;
        int kind = StoneLottery.PickForBattle(TheShip.Number);
        if (!RollDailyLimit(kind))
            return null;
        StoneStock.CountDropped(kind);
        return kind;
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

    // The chance of a roll. All chances are in percent.

    /// <summary>Counts a roll, and returns its chance with the talent and pilot bonuses.</summary>
    internal float CountRollAndGetChance(BattleMode mode, int roll)
    {
        rollsByShip[TheShip.Number] = RollsWithShip + 1;
        float chance = mode.GetStoneChance(this, roll);
        float pilotBonus = PilotManager.Instance.SkillBonuses[(int)PilotSkill.StoneDrop];
        chance += chance * (Talent.Of(TalentId.StoneDrop).Bonus + pilotBonus) / 100;
        return BattlePilots.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    /// <summary>The number of rolls with the current ship, including this one.</summary>
    public int RollsWithShip => rollsByShip.GetValueOrDefault(TheShip.Number);

    /// <summary>
    /// Reduces the chance by a tenth for each earlier roll with the same ship. Long runs would otherwise bring any
    /// number of stones.
    /// </summary>
    public float ReduceByRolls(float chance) => chance * Math.Max(0, 1 - 0.1f * (RollsWithShip - 1));

    /// <summary>Returns the chance in a wave of an endless run. Only the first waves with each ship have one.</summary>
    public float GetEndlessChance() => RollsWithShip <= RollsPerShipInEndlessRun ? 1 : 0;

    /// <summary>Returns the chance in a wave of the current campaign level.</summary>
    public float GetCampaignChance(int wave) =>
        CurrentBattle.Level < newestLevel
            ? GetReplayChance(CurrentBattle.CampaignDifficulty, wave)
            : GetWaveChance(GetNewLevelChance(), wave);

    /// <summary>
    /// Returns the chance in one wave. It grows towards the end of the level: a level with the chance 1 has 0.3 % in
    /// the first wave, 0.6 % in the sixth and 3 % in the last.
    /// </summary>
    public static float GetWaveChance(float levelChance, int wave) =>
        Math.Min(3 * levelChance / Math.Max(1, LastWave + 1 - wave), MaxWaveChance);

    /// <summary>
    /// Returns the chance of a new level. It is higher for the first few stones collected with a ship.
    /// </summary>
    static float GetNewLevelChance()
    {
        int ship = PlayerShip.Instance.GetCurrentShipNumber();
        int collected = SaveData.GetInt(SaveKeys.StonesCollectedInBattles + ship);
        return Math.Max(4, 10 - 2 * collected);
    }

    /// <summary>
    /// Returns the chance in a wave of a level that was passed before. Each difficulty has at least the chance of any
    /// easier one, plus the bonus that players see when they select it.
    /// </summary>
    float GetReplayChance(int difficulty, int wave)
    {
        float highest = 0;
        for (int easier = Difficulties.Normal; easier <= difficulty; easier++)
        {
            float chance =
                GetWaveChance(GetOldLevelChance(easier), wave)
                * (100 + GetBonusPercent(difficulty))
                / (100 + GetBonusPercent(easier));
            highest = Math.Max(highest, chance);
        }
        return highest;
    }

    /// <summary>
    /// Returns the extra chance on a difficulty, in percent of the normal chance: 0, 30 or 60. Shown when the player
    /// selects a difficulty.
    /// </summary>
    public static int GetBonusPercent(int difficulty) => 30 * (difficulty - Difficulties.Normal);

    /// <summary>
    /// Returns the chance of a level that was passed before. It falls by 0.1 for each further level that the player has
    /// unlocked on the difficulty.
    /// </summary>
    float GetOldLevelChance(int difficulty)
    {
        int stepsAboveNormal = difficulty - Difficulties.Normal;
        return Math.Max(0, 2 + 0.5f * stepsAboveNormal - 0.1f * CountFurtherLevels(difficulty));
    }

    /// <summary>Returns how many levels after this one are unlocked on a difficulty.</summary>
    int CountFurtherLevels(int difficulty)
    {
        if (difficulty == Difficulties.Normal)
            return Math.Max(0, newestLevel - CurrentBattle.Level);
        for (int level = 1; level < newestLevel; level++)
        {
            bool isLocked = LevelStars < StarRequirement.GetRequiredStars(level, difficulty);
            if (isLocked)
                return Math.Max(0, level - 1 - CurrentBattle.Level);
        }
        // Players who have unlocked every level keep the full chance.
        return 0;
    }
}
