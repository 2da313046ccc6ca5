namespace Vantorix.Game;

public partial class UIGameplay
{
    /// <summary>
    /// Ends the battle: 0 for a defeat, 1 for a win, 2 for an endless run. The result follows at once, without an offer
    /// in between.
    /// </summary>
    public void ShowInappPopup(int typePopupShow) => CheckShowPopupAfterSale(typePopupShow);

    public void CheckShowPopupAfterSale(int typePopup)
    {
        switch (typePopup)
        {
            case 0:
                GameManager.Instance.ShowLose();
                break;
            case 1:
                GameManager.Instance.ShowWin();
                break;
            case 2:
                GameManager.Instance.ShowEndLess();
                break;
        }
    }
}
