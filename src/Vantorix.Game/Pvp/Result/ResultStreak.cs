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
        bool isTaken = gain.Prizes.Length > 0;
        int taken = ItemManager.GetCurrentStageStreak() - (isTaken ? 1 : 0);
        WinStreak.Step step = WinStreak.Steps[Math.Clamp(taken, 0, WinStreak.Steps.Length - 1)];
        txtWins.Value = Localize("match_streak", gain.Streak, step.Wins);
        for (int i = 0; i < wins.Length; i++)
        {
            wins[i].GameObject.SetActive(i < step.Wins);
            wins[i].Sprite = Sprite.Load(i < gain.Streak ? "ui/star-on" : "ui/star-off");
        }
        txtPrize.Value =
            isTaken ? Localize("match_streak_won")
            : ItemManager.combatPower < step.Power ? Localize("match_needs_power", Number(step.Power))
            : "";
        prize.Show(isTaken ? gain.Prizes[^1] : step.Prize);
    }
}
