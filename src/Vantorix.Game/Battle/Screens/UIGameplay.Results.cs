namespace Vantorix.Game;

public partial class UIGameplay
{
    /// <summary>Ends the battle. The result follows at once, without an offer in between.</summary>
    public void ShowInappPopup(BattleOutcome outcome) => CheckShowPopupAfterSale(outcome);

    public void CheckShowPopupAfterSale(BattleOutcome outcome)
    {
        switch (outcome)
        {
            case BattleOutcome.Lost:
                GameManager.Instance.ShowLose();
                break;
            case BattleOutcome.Won:
                GameManager.Instance.ShowWin();
                break;
            case BattleOutcome.RunOver:
                GameManager.Instance.ShowEndLess();
                break;
        }
    }
}
