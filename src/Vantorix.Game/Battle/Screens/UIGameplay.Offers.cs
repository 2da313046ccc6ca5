namespace Vantorix.Game;

public partial class UIGameplay
{
    /// <summary>Ends the battle, after an offer where there is one. 0 lost, 1 won, 2 an endless run.</summary>
    [Unbuilt("offers between a battle and its result: the result follows at once")]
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
