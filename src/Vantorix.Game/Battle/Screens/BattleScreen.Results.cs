namespace Vantorix.Game;

/// <summary>How the battle ends.</summary>
public partial class BattleScreen
{
    /// <summary>Ends the battle. The result follows at once, without an offer in between.</summary>
    public void EndBattle(BattleOutcome outcome) => RecordAndShowResult(outcome);

    /// <summary>Records the outcome of the battle, and shows the panel with its result.</summary>
    public void RecordAndShowResult(BattleOutcome outcome)
    {
        switch (outcome)
        {
            case BattleOutcome.Lost:
                BattleManager.Instance.RecordLossAndShowResult();
                break;
            case BattleOutcome.Won:
                BattleManager.Instance.RecordWinAndShowResult();
                break;
            case BattleOutcome.RunEnded:
                BattleManager.Instance.EndEndlessRun();
                break;
        }
    }
}
