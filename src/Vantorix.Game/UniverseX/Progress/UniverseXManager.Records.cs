using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

// The player's best results and rewards in each chapter. The chapters hold the values, and the save stores them.
public sealed partial class UniverseXManager
{
    public const int ChapterCount = 8;

    static string StateKey(int chapter, int reward) => $"{SaveKeys.X_STATE_CHAPTER_REWARDS}{chapter}{reward}";

    void LoadRecords()
    {
        foreach (ChapterDataSO chapter in chapterData)
        {
            for (int i = 0; i < chapter.rewards.Count; i++)
            {
                REWARD_STATES stored = (REWARD_STATES)DecodeData.Get(StateKey(chapter.Id, i));
                chapter.rewards[i].State =
                    stored == REWARD_STATES.DISABLE && !chapter.rewards[i].NeedToPay
                        ? REWARD_STATES.CAN_NOT_CLAIM
                        : stored;
            }
            chapter.SetHighestWave(DecodeData.Get(SaveKeys.X_CHAPTER_HIGHEST_WAVE + chapter.Id), force: true);
            chapter.BestTime = DecodeData.Get(SaveKeys.X_CHAPTER_BEST_TIME + chapter.Id);
            chapter.SetIsPaid(XMapRewardIAP);
        }
        UnlockChapters();
    }

    /// <summary>Unlocks each chapter once the one before it is complete.</summary>
    void UnlockChapters()
    {
        for (int i = 0; i < ChapterCount; i++)
            chapterData[i].IsReach = i == 0 || chapterData[i - 1].IsComplete;
    }

    /// <summary>Index of the first chapter that is not complete; the number of chapters if all are.</summary>
    public int HighestChapter
    {
        get
        {
            int first = Array.FindIndex(chapterData, static chapter => !chapter.IsComplete);
            return first >= 0 ? first : ChapterCount;
        }
    }

    public void SetHighestWave(int wave, int chapter, bool force = false)
    {
        chapterData[chapter].SetHighestWave(wave, force);
        DecodeData.Set(SaveKeys.X_CHAPTER_HIGHEST_WAVE + chapter, chapterData[chapter].HighestWave);
        SaveRewardStates(chapterData[chapter]);
        UnlockChapters();
    }

    public void SetBestTime(int seconds, int chapter)
    {
        chapterData[chapter].BestTime = seconds;
        DecodeData.Set(SaveKeys.X_CHAPTER_BEST_TIME + chapter, seconds);
    }

    public void SetRewardState(int reward, REWARD_STATES state, int chapter)
    {
        chapterData[chapter].rewards[reward].State = state;
        DecodeData.Set(StateKey(chapter, reward), (int)state);
    }

    static void SaveRewardStates(ChapterDataSO chapter)
    {
        for (int i = 0; i < chapter.rewards.Count; i++)
            DecodeData.Set(StateKey(chapter.Id, i), (int)chapter.rewards[i].State);
    }

    /// <summary>Resets all results and rewards. Rewards of the pass are locked again.</summary>
    void ResetChapters()
    {
        foreach (ChapterDataSO chapter in chapterData)
        {
            foreach (ChapterDataSO.Rewards reward in chapter.rewards)
                reward.State = reward.NeedToPay ? REWARD_STATES.DISABLE : REWARD_STATES.CAN_NOT_CLAIM;
            SetBestTime(0, chapter.Id);
            SetHighestWave(0, chapter.Id, force: true);
        }
    }
}
