namespace Vantorix.Game;

/// <summary>
/// Rolls once per wave whether an enemy drops an evolve stone. In matches, where players rush through the waves, it
/// rolls every 30 seconds instead. At most one stone drops per battle.
/// </summary>
public partial class GameManager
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

    public StoneDrop stateDropStone;
    public int typeEvolveDrop;

    /// <summary>
    /// Sum of the chances of all rolls while an event is running. It determines how many event coins the battle pays.
    /// </summary>
    public float eventCoinPercent;

    /// <summary>The wave, or in matches the 30-second interval, that was last rolled for.</summary>
    int waveCheck;
    readonly int[] countCheckShip = new int[ShipSlots];

    void RollEvolveStone()
    {
        if (
            stateDropStone != StoneDrop.None
            || !LevelManager.instanceExists
            || (!isHellMode && currentLevel < FirstLevelWithStones)
        )
            return;
        int wave = isPvP ? (int)(Time.SinceSceneLoaded / MatchRollInterval) : LevelManager.Instance.countWave;
        if (wave == waveCheck)
            return;
        waveCheck = wave;
        float chance = StoneChance(wave);
        if (ItemManager.isCurrentEvent)
            eventCoinPercent += chance;
        if (Rng.Range(0f, 100) < chance)
            stateDropStone = StoneDrop.Due;
    }

    /// <summary>
    /// Returns the chance of a stone in percent. Outside the campaign it falls with every roll made in the same ship,
    /// so that long runs do not pay endlessly.
    /// </summary>
    internal float StoneChance(int wave)
    {
        if (isCampaign || ItemManager.isSpecialMode)
        {
            float waveChance = IsReplay
                ? ReplayStoneChance(difficultLevelCampaign, wave)
                : ChanceInWave(BaseStoneChance(), wave);
            return WithStoneBonuses(waveChance);
        }
        if (survival || !(isHellMode || endless))
            return 0;
        int rolls = ++countCheckShip[Player.Instance.GetTypeShip()];
        if (isHellMode || isPvP)
        {
            float chance = GetPercentDropEvolveStone() * Math.Max(0, 1 - 0.1f * (rolls - 1));
            return ItemManager.IsPVPRandomShip() ? chance * RandomShipFactor : chance;
        }
        return rolls < MaxRollsPerShip ? GetPercentDropEvolveStone() / 2 : 0;
    }

    public float GetPercentDropEvolveStone() => WithStoneBonuses(BaseStoneChance());

    /// <summary>Applies the talent and pilot bonuses.</summary>
    float WithStoneBonuses(float chance)
    {
        float pilotBonus = PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_STONE_DROP];
        chance += chance * (talentStoneValue + pilotBonus) / 100;
        return PlayerController.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    float BaseStoneChance()
    {
        if (isCampaign && levelScene != 0)
            return IsReplay ? ReplayStoneChance(difficultLevelCampaign) : NewLevelStoneChance();
        if (ItemManager.isSpecialMode)
            return 2.5f;
        if (isPvP)
            return ItemManager.CheckMiniEvent(MiniEvent.INFINITY_STONE) ? 6 : 3;
        if (endless)
            return 2;
        if (!isHellMode)
            return 0;
        return levelScene < currentHeroLevel ? 3 : 5;
    }

    /// <summary>Higher for the first few stones collected with a ship.</summary>
    static float NewLevelStoneChance() =>
        Math.Max(
            4,
            10 - 2 * MGEncryptedData.GetInt(SaveKeys.STONE_COLLECT_GAMEPLAY + (Player.Instance.GetTypeShip() + 1))
        );

    bool IsReplay => isCampaign && levelScene != 0 && levelScene < currentLevel;

    static float ChanceInWave(float chance, int wave) =>
        Math.Min(3 * chance / Math.Max(1, LastWave + 1 - wave), MaxWaveChance);

    /// <summary>Falls by 0.1 percentage points for each level that the player has unlocked beyond this one.</summary>
    float ReplayStoneChance(int difficulty)
    {
        int reached = difficulty == 0 ? currentLevel : GetLevelHardPlay(currentLevel, difficulty);
        return Math.Max(0, 2 + 0.5f * difficulty - 0.1f * Math.Max(0, reached - levelScene));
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
    int GetLevelHardPlay(int currentLevel, int difficulty)
    {
        for (int level = 1; level < currentLevel; level++)
        {
            if (allLevelStars < StarRequirement.Required(level, difficulty))
                return level - 1;
        }
        return 0;
    }

    /// <summary>
    /// Rolls whether a stone may still drop. The chance falls with the stones already dropped today, both of this kind
    /// and in total.
    /// </summary>
    public bool CheckCappingStone(int stone)
    {
        int droppedOfKind = ItemManager.GetStoneLimitDropToday(stone);
        int droppedInTotal = Enumerable.Range(1, 10).Sum(ItemManager.GetStoneLimitDropToday);
        int chanceByKind = droppedOfKind < 3 ? 100 : Math.Max(10, 100 - 20 * (droppedOfKind - 2));
        int chanceByTotal = droppedInTotal < 3 ? 100 : Math.Max(10, 100 - 5 * (droppedInTotal - 2));
        bool passesTotal = Rng.Range(0f, 100) < chanceByTotal;
        bool passesKind = Rng.Range(0f, 100) < chanceByKind;
        return passesTotal && passesKind;
    }
}
