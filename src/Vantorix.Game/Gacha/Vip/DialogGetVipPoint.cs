/*
 * Show fills in the icon and text for the given level before bringing the popup to the top, and
 * Start wires its two buttons.
 */
namespace Vantorix.Game;

/// <summary>Announces a new VIP level after a purchase.</summary>
public sealed class DialogGetVipPoint : SingletonPopup<DialogGetVipPoint>
{
    public Image imgVip = null!;
    public Text txtVip = null!;
    public Button btnOk = null!;
    public Button btnDetail = null!;

    public static void Show(int level)
    {
        DialogGetVipPoint dialog = Instance;
        dialog.imgVip.Sprite = Sprite.Load("icons/vip-" + level);
        dialog.txtVip.Value = Localize("title_you_got_vip", level);
        // Hidden during a battle, because VipController.Enter would refuse to open the screen
        // then.
        dialog.btnDetail.GameObject.SetActive(!UIGameplay.instance.IsAlive());
        dialog.ShowOnTop();
    }

    protected override void Start()
    {
        btnOk.OnClick.Set(Hide);
        btnDetail.OnClick.Set(() => VipController.Enter(this));
    }
}
