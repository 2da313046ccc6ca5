/*
 * Reveals the recommended subscription's button once, at start, if the player's level and the kind
 * allow it. The click handlers share AfterClick, which plays the click sound before opening
 * anything.
 */
namespace Vantorix.Game;

/// <summary>The home screen's buttons for gifts, notices of the server, and the subscription that is recommended.</summary>
public class Giftcontrol : Singleton<Giftcontrol>
{
    const int LastLevelWithout = 12;

    public Button? btnMessage, btnSubscription;
    public Image? iconSub;

    /// <summary>An icon for each kind of subscription.</summary>
    public Sprite[] listSubs = [];

    protected override void Start()
    {
        // Up to level 12 the button gets neither a click handler nor activation; level 13 goes on.
        if (DecodeData.Get(GAMESTATE.LEVEL) <= LastLevelWithout)
            return;
        btnSubscription?.OnClick.Set(ClickSubs);
        ClientSubscriptionManager.AffterCheck();
        int kind = (int)ClientSubscriptionManager.showSubscription;
        if (GAMESTATE.CHINA_VERSION || kind == 0)
            return;
        // Kind 0 has already returned, so kind 1 takes listSubs[0]. A kind beyond the array keeps
        // the present icon, but the button is still activated.
        if (iconSub != null && kind <= listSubs.Length)
            iconSub.Sprite = listSubs[kind - 1];
        btnSubscription?.GameObject.SetActive(true);
    }

    public void ClickGift() => AfterClick(static () => WaitScene.LoadScene("Gift"));

    public void ClickMessage() => AfterClick(static () => UIDialogMessage.Show(GAMESTATE.serverNotice));

    public void ClickSubs() => AfterClick(static () => UiSubscription.Show(ClientSubscriptionManager.showSubscription, null));

    static void AfterClick(Action open)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        open();
    }
}
