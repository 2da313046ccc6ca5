using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

// The player's best results and rewards in each chapter. The chapters hold the values, and the save stores them.
public sealed partial class UniverseXManager
{
    public const int ChapterCount = 8;

    static string GetRewardStateKey(UniverseXChapter chapter, int reward) =>
        $"{SaveKeys.UniverseChapterRewardState}{chapter.StoredNumber}{reward}";

    static string GetHighestWaveKey(UniverseXChapter chapter) =>
        SaveKeys.UniverseChapterHighestWave + chapter.StoredNumber;

    static string GetBestTimeKey(UniverseXChapter chapter) => SaveKeys.UniverseChapterBestTime + chapter.StoredNumber;

    void LoadRecords()
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            for (int i = 0; i < chapter.Rewards.Count; i++)
            {
                UniverseXChapter.ChapterReward reward = chapter.Rewards[i];
                reward.State = (ChapterRewardState)ProtectedData.Get(GetRewardStateKey(chapter, i));
                // If nothing is stored, the state is 0, which only makes sense for rewards of the pass.
                if (reward.State == ChapterRewardState.NeedsPass && !reward.IsPassOnly)
                    reward.State = ChapterRewardState.NotEarned;
            }
            chapter.SetHighestWave(ProtectedData.Get(GetHighestWaveKey(chapter)), canDecrease: true);
            chapter.BestSeconds = ProtectedData.Get(GetBestTimeKey(chapter));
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

    /// <summary>
    /// The first chapter that is not complete, by number. If all are, the number after the last chapter.
    /// </summary>
    public int FirstIncompleteChapter
    {
        get
        {
            UniverseXChapter? first = Array.Find(Chapters, static chapter => !chapter.IsComplete);
            return first?.Number ?? ChapterCount + 1;
        }
    }

    /// <summary>Sets and stores the highest wave. Reaching it may bring rewards, and unlock the next chapter.</summary>
    public void SetHighestWave(int wave, int chapterNumber, bool canDecrease = false)
    {
        UniverseXChapter chapter = GetChapter(chapterNumber);
        chapter.SetHighestWave(wave, canDecrease);
        ProtectedData.Set(GetHighestWaveKey(chapter), chapter.HighestWave);
        SaveRewardStates(chapter);
        UnlockChapters();
    }

    public void SetBestTime(int seconds, int chapterNumber)
    {
        UniverseXChapter chapter = GetChapter(chapterNumber);
        chapter.BestSeconds = seconds;
        ProtectedData.Set(GetBestTimeKey(chapter), seconds);
    }

    public void SetRewardState(int reward, ChapterRewardState state, UniverseXChapter chapter)
    {
        chapter.Rewards[reward].State = state;
        ProtectedData.Set(GetRewardStateKey(chapter, reward), (int)state);
    }

    static void SaveRewardStates(UniverseXChapter chapter)
    {
        for (int i = 0; i < chapter.Rewards.Count; i++)
            ProtectedData.Set(GetRewardStateKey(chapter, i), (int)chapter.Rewards[i].State);
    }

    /// <summary>Resets all results and rewards. Rewards of the pass are locked again.</summary>
    void ResetChapters()
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            foreach (UniverseXChapter.ChapterReward reward in chapter.Rewards)
                reward.State = reward.IsPassOnly ? ChapterRewardState.NeedsPass : ChapterRewardState.NotEarned;
            SetBestTime(0, chapter.Number);
            SetHighestWave(0, chapter.Number, canDecrease: true);
        }
    }
}
