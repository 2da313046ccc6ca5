using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

// The player's best results and rewards in each chapter. The chapters hold the values, and the save stores them.
public sealed partial class UniverseXManager
{
    public const int ChapterCount = 8;

    static string GetRewardStateKey(int chapter, int reward) =>
        $"{SaveKeys.UniverseChapterRewardState}{chapter}{reward}";

    void LoadRecords()
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            for (int i = 0; i < chapter.Rewards.Count; i++)
            {
                UniverseXChapter.ChapterReward reward = chapter.Rewards[i];
                reward.State = (ChapterRewardState)ProtectedData.Get(GetRewardStateKey(chapter.Id, i));
                // If nothing is stored, the state is 0, which only makes sense for rewards of the pass.
                if (reward.State == ChapterRewardState.NeedsPass && !reward.IsPassOnly)
                    reward.State = ChapterRewardState.NotEarned;
            }
            chapter.SetHighestWave(ProtectedData.Get(SaveKeys.UniverseChapterHighestWave + chapter.Id), force: true);
            chapter.BestSeconds = ProtectedData.Get(SaveKeys.UniverseChapterBestTime + chapter.Id);
            chapter.ApplyPass(HasPass);
        }
        UnlockChapters();
    }

    /// <summary>Unlocks each chapter once the one before it is complete.</summary>
    void UnlockChapters()
    {
        for (int i = 0; i < ChapterCount; i++)
            Chapters[i].IsUnlocked = i == 0 || Chapters[i - 1].IsComplete;
    }

    /// <summary>Index of the first chapter that is not complete. If all are, it is the number of chapters.</summary>
    public int FirstIncompleteChapter
    {
        get
        {
            int first = Array.FindIndex(Chapters, static chapter => !chapter.IsComplete);
            return first >= 0 ? first : ChapterCount;
        }
    }

    public void SetHighestWave(int wave, int chapter, bool force = false)
    {
        Chapters[chapter].SetHighestWave(wave, force);
        ProtectedData.Set(SaveKeys.UniverseChapterHighestWave + chapter, Chapters[chapter].HighestWave);
        SaveRewardStates(Chapters[chapter]);
        UnlockChapters();
    }

    public void SetBestTime(int seconds, int chapter)
    {
        Chapters[chapter].BestSeconds = seconds;
        ProtectedData.Set(SaveKeys.UniverseChapterBestTime + chapter, seconds);
    }

    public void SetRewardState(int reward, ChapterRewardState state, int chapter)
    {
        Chapters[chapter].Rewards[reward].State = state;
        ProtectedData.Set(GetRewardStateKey(chapter, reward), (int)state);
    }

    static void SaveRewardStates(UniverseXChapter chapter)
    {
        for (int i = 0; i < chapter.Rewards.Count; i++)
            ProtectedData.Set(GetRewardStateKey(chapter.Id, i), (int)chapter.Rewards[i].State);
    }

    /// <summary>Resets all results and rewards. Rewards of the pass are locked again.</summary>
    void ResetChapters()
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            foreach (UniverseXChapter.ChapterReward reward in chapter.Rewards)
                reward.State = reward.IsPassOnly ? ChapterRewardState.NeedsPass : ChapterRewardState.NotEarned;
            SetBestTime(0, chapter.Id);
            SetHighestWave(0, chapter.Id, force: true);
        }
    }
}
