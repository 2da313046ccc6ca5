namespace Vantorix.Game;

// Shows the event's two pilots, and starts battles for trying out a booster.
public sealed partial class EventScreen
{
    public Image[] pilots = [];

    void ShowPilots()
    {
        for (int i = 0; i < pilots.Length; i++)
            pilots[i].Sprite = PilotBook.Portrait(SalePilots.PilotOf(GAMESTATE.nameEvent, i + 1));
    }

    public void ClickPilotInfo() => ShowPilot(1);

    public void ClickPilotInfo2() => ShowPilot(2);

    static void ShowPilot(int place)
    {
        SoundManager.PlayClick();
        UIPilotInfo.Instance.Show(SalePilots.PilotOf(GAMESTATE.nameEvent, place));
    }

    public void ClickTryNowBomb() =>
        StartTrial(static () =>
        {
            ItemManager.activeBoom = true;
            ItemManager.typeActiveBomb = (int)BombType.Electro;
        });

    public void ClickTryNowShield() =>
        StartTrial(static () =>
        {
            ItemManager.activeInvi = true;
            ItemManager.typeActiveInvi = (int)ShieldType.Fire;
        });

    /// <summary>
    /// Starts the battle without waves that is also used for trials in the hangar. It returns to this screen.
    /// </summary>
    void StartTrial(Action equipBooster)
    {
        SoundManager.PlayClick();
        if (isLeaving)
            return;
        isLeaving = true;
        ItemManager.isTryNowEvent = true;
        equipBooster();
        GameManager.levelScene = 0;
        ItemManager.startShip = 0;
        ItemManager.shipTryNow = 1;
        WaitScene.LoadScene("Loading");
    }
}
