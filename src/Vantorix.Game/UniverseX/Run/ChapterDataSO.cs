using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>
/// A chapter of the roguelite mode: its planet, its waves, and its rewards. The second half of the rewards is only for
/// owners of the pass.
/// </summary>
public sealed class ChapterDataSO
{
    public sealed class Rewards
    {
        public REWARD_STATES State;

        /// <summary>Wave that must be reached.</summary>
        public int ConditionValue;
        public bool NeedToPay;
        public Prize Prize = new(TypeRewardAll.CRYSTAL, 1);
    }

    public int Id;
    public Sprite? planetSprite;

    /// <summary>Number of the nebula in the background of the battle.</summary>
    public int sky = 1;

    public LevelPathSO waveData = new();
    public List<Rewards> rewards = [];

    public int HighestWave;
    public int BestTime;
    public bool IsComplete;

    /// <summary>Whether the chapter can be played.</summary>
    public bool IsReach;

    public string PlanetName => LocalizationManager.Instance.GetLocalizedValueWithDefault($"unix_planet_{Id + 1}", " ");

    public void SetIsPaid(bool paid)
    {
        foreach (Rewards reward in rewards.Where(static reward => reward.NeedToPay))
        {
            if (!paid)
                reward.State = REWARD_STATES.DISABLE;
            else if (reward.State == REWARD_STATES.DISABLE)
                reward.State = REWARD_STATES.CAN_NOT_CLAIM;
        }
        Open();
    }

    public void SetHighestWave(int wave, bool force)
    {
        if (wave <= HighestWave && !force)
            return;
        HighestWave = Math.Min(wave, LevelPathSO.WaveCount);
        IsComplete = HighestWave >= LevelPathSO.WaveCount;
        Open();
    }

    /// <summary>Makes all rewards claimable that the best wave has earned.</summary>
    void Open()
    {
        foreach (Rewards reward in rewards)
        {
            if (reward.ConditionValue <= HighestWave && reward.State == REWARD_STATES.CAN_NOT_CLAIM)
                reward.State = REWARD_STATES.CAN_CLAIM;
        }
    }
}
