/*
 * Everything on the panel follows from a single step of WinStreakRewards, chosen once at start.
 * Whether the gain holds prizes decides both which step that is and whether the panel shows an
 * earned prize or the one still ahead.
 */
namespace Vantorix.Game;

/// <summary>The win streak with the reward that was just earned, or the next one.</summary>
public sealed class WinStreakResultPanel : Component
{
    public Text WinsText = null!;
    public Text PrizeStateText = null!;
    public PrizeTag Prize = null!;
    public Image[] WinStars = [];

    protected override void Start()
    {
        if (MatchFlow.Current?.Gain is not { } gain)
            return;
        bool hasReward = gain.Prizes.Length > 0;
        int nextStep = MatchRecords.GetWinStreakRewardStep();
        // If the next step is 3 and a reward was earned, step 2 is shown; without a reward, step 3
        // itself.
        int shownStep = hasReward ? nextStep - 1 : nextStep;
        WinStreakRewards.Step step = WinStreakRewards.Steps[
            Math.Clamp(shownStep, 0, WinStreakRewards.Steps.Length - 1)
        ];
        WinsText.Value = Localize("match_streak", gain.Streak, step.Wins);
        // The array length caps the display: a step that needs more wins than there are stars
        // shows them all.
        for (int i = 0; i < WinStars.Length; i++)
        {
            WinStars[i].GameObject.SetActive(i < step.Wins);
            WinStars[i].Sprite = Sprite.Load(i < gain.Streak ? "ui/star-on" : "ui/star-off");
        }
        if (hasReward)
            PrizeStateText.Value = Localize("match_streak_won");
        else if (PlayerSession.CombatPower < step.Power)
            PrizeStateText.Value = Localize("match_needs_power", FormatNumber(step.Power));
        else
            PrizeStateText.Value = "";
        // Several prizes may be due at once; only the last is shown here.
        Prize.Show(hasReward ? gain.Prizes[^1] : step.Prize);
    }
}
