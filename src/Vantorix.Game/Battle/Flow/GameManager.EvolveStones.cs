namespace Vantorix.Game;

/// <summary>
/// Each new wave is a chance that one of its enemies leaves an evolve stone; against others, where waves are a matter of haste, each half
/// minute. A battle leaves one at most.
/// </summary>
public partial class GameManager
{
    const int FirstLevelWithStones = 6, MostChecksOfAShip = 10, LastWave = 10;
    const float LikeliestWave = 4, MatchPause = 30, DrawnShip = 1.3f;

    /// <summary>In percent of the plain chance, for each step of difficulty. Whoever chooses one reads it.</summary>
    public const int MoreStones = 30;

    /// <summary>1 while an evolve stone may drop, 2 once one has.</summary>
    public int stateDropStone;
    public int typeEvolveDrop;

    /// <summary>The chances of all checks while an event runs: its coins hang on them.</summary>
    public float eventCoinPercent;

    /// <summary>The wave, or the half minute, whose chance has been taken.</summary>
    int waveCheck;
    readonly int[] countCheckShip = new int[20];

    void ArmEvolveStone()
    {
        if (stateDropStone != 0 || !LevelManager.instanceExists || (!isHellMode && currentLevel < FirstLevelWithStones))
            return;
        int wave = isPvP ? (int)(Time.SinceSceneLoaded / MatchPause) : LevelManager.Instance.countWave;
        if (wave == waveCheck)
            return;
        waveCheck = wave;
        float chance = StoneChance(wave);
        if (ItemManager.isCurrentEvent)
            eventCoinPercent += chance;
        if (Rng.Range(0f, 100) < chance)
            stateDropStone = 1;
    }

    /// <summary>In a hundred. Runs without an end grow tired of a ship that is flown for long.</summary>
    internal float StoneChance(int wave)
    {
        if (isCampaign || ItemManager.isSpecialMode)
            return ForFinders(IsReplay ? ReplayStoneChance(difficultLevelCampaign, wave) : OfWave(PlainStoneChance(), wave));
        if (survival || !(isHellMode || endless))
            return 0;
        int checks = ++countCheckShip[Player.Instance.GetTypeShip()];
        if (isHellMode || isPvP)
            return GetPercentDropEvolveStone() * Math.Max(0, 1 - 0.1f * (checks - 1)) * (ItemManager.IsPVPRandomShip() ? DrawnShip : 1);
        return checks < MostChecksOfAShip ? GetPercentDropEvolveStone() / 2 : 0;
    }

    public float GetPercentDropEvolveStone() => ForFinders(PlainStoneChance());

    /// <summary>With the talent and the pilots for it.</summary>
    float ForFinders(float chance)
    {
        chance += chance * (talentStoneValue + PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_STONE_DROP]) / 100;
        return PlayerController.HasSquad(PilotSquad.RichMan) ? 2 * chance : chance;
    }

    float PlainStoneChance()
    {
        if (isCampaign && levelScene != 0)
            return IsReplay ? ReplayStoneChance(difficultLevelCampaign) : NewestStoneChance();
        if (ItemManager.isSpecialMode)
            return 2.5f;
        if (isPvP)
            return ItemManager.CheckMiniEvent(MiniEvent.INFINITY_STONE) ? 6 : 3;
        if (endless)
            return 2;
        return !isHellMode ? 0 : levelScene < currentHeroLevel ? 3 : 5;
    }

    /// <summary>The first stones of a ship come easily.</summary>
    static float NewestStoneChance() => Math.Max(4, 10 - 2 * MGEncryptedData.GetInt("IStoneCollectGameplay" + (Player.Instance.GetTypeShip() + 1)));

    bool IsReplay => isCampaign && levelScene != 0 && levelScene < currentLevel;

    static float OfWave(float chance, int wave) => Math.Min(3 * chance / Math.Max(1, LastWave + 1 - wave), LikeliestWave);

    /// <summary>Less by a tenth for each level that the player could fly beyond this one.</summary>
    float ReplayStoneChance(int difficulty)
    {
        int reached = difficulty == 0 ? currentLevel : GetLevelHardPlay(currentLevel, difficulty);
        return Math.Max(0, 2 + 0.5f * difficulty - 0.1f * Math.Max(0, reached - levelScene));
    }

    /// <summary>As much more than on each easier way as is promised, however far the player's stars open them.</summary>
    float ReplayStoneChance(int difficulty, int wave) => Enumerable.Range(0, difficulty + 1)
        .Max(easier => OfWave(ReplayStoneChance(easier), wave) * (100 + MoreStones * difficulty) / (100 + MoreStones * easier));

    /// <summary>How far the player's stars open a difficulty; 0 when they open it everywhere.</summary>
    int GetLevelHardPlay(int currentLevel, int difficulty)
    {
        for (int level = 1; level < currentLevel; level++)
        {
            if (allLevelStars < StarGate.Required(level, difficulty))
                return level - 1;
        }
        return 0;
    }

    /// <summary>The more stones a day has brought, of this kind and of all, the fewer follow.</summary>
    public bool CheckCappingStone(int stone)
    {
        int own = ItemManager.GetStoneLimitDropToday(stone), all = Enumerable.Range(1, 10).Sum(ItemManager.GetStoneLimitDropToday);
        int ofKind = own < 3 ? 100 : Math.Max(10, 100 - 20 * (own - 2)), ofAll = all < 3 ? 100 : Math.Max(10, 100 - 5 * (all - 2));
        return Rng.Range(0f, 100) < ofAll & Rng.Range(0f, 100) < ofKind;
    }
}
