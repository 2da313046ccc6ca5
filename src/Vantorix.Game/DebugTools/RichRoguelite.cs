namespace Vantorix.Game;

/// <summary>
/// Opens the hub of Universe X, the roguelite mode, as a player in the middle of a season: --scene RichRoguelite.
/// </summary>
static class RichRoguelite
{
    public static void Register() => Scenes.Register("RichRoguelite", EnterHub);

    static void EnterHub()
    {
        const int LearntTalentRows = 18;
        UniverseXManager mode = UniverseXManager.Instance;
        mode.StartNewSeasonIfDue();
        int[] highestWaves = [32, 32, 17];
        for (int i = 0; i < highestWaves.Length; i++)
        {
            mode.SetHighestWave(highestWaves[i], chapterNumber: i + 1);
            mode.SetBestTime(560 + 20 * highestWaves[i], chapterNumber: i + 1);
        }
        Rewards.Grant(RewardType.UniverseXCoin, 7000, TransactionSource.UniX_Test, null);
        Rewards.Grant(RewardType.UniverseXSapphire, 60, TransactionSource.UniX_Test, null);
        foreach (UniverseXTalent talent in UniverseXTalentTree.All)
        {
            if (talent.Row < LearntTalentRows)
                UniverseXTalentTree.TryLearn(talent);
        }
        Scenes.Load("UniverseXHub");
    }
}
