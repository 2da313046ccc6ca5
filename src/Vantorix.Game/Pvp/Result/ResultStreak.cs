/*
 * Start picks one streak step and derives the stars, the texts and the prize from it. An earned
 * reward shifts the choice back by one, because the current step then already points past it.
 */
namespace Vantorix.Game;

/// <summary>The win streak with the reward that was just earned, or the next one.</summary>
public sealed class ResultStreak : Component
{
    public Text txtWins = null!;
    public Text txtPrize = null!;
    public PrizeTag prize = null!;
    public Image[] wins = [];

    protected override void Start()
    {
        if (MatchFlow.Current?.Gain is not { } gain)
            return;
        bool hasReward = gain.Prizes.Length > 0;
        int nextStep = ItemManager.GetCurrentStageStreak();
        int shownStep = hasReward ? nextStep - 1 : nextStep;
        // Clamping keeps -1 on the first step and an index past the end on the last. Steps must
        // not be empty, or Math.Clamp throws.
        WinStreak.Step step = WinStreak.Steps[Math.Clamp(shownStep, 0, WinStreak.Steps.Length - 1)];
        txtWins.Value = Localize("match_streak", gain.Streak, step.Wins);
        for (int i = 0; i < wins.Length; i++)
        {
            // With a streak of 2 and a step of 5 wins, five stars appear and two are lit.
            wins[i].GameObject.SetActive(i < step.Wins);
            wins[i].Sprite = Sprite.Load(i < gain.Streak ? "ui/star-on" : "ui/star-off");
        }
        if (hasReward)
            txtPrize.Value = Localize("match_streak_won");
        else if (ItemManager.combatPower < step.Power)
            txtPrize.Value = Localize("match_needs_power", Number(step.Power));
        else
            txtPrize.Value = "";
        prize.Show(hasReward ? gain.Prizes[^1] : step.Prize);
    }
}
