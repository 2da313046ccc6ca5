/*
 * Show sets the icon, text and button visibility for the given level before the popup comes to the
 * top, and Start connects the buttons.
 */
namespace Vantorix.Game;

/// <summary>Announces a new VIP level after a purchase.</summary>
public sealed class NewVipLevelPopup : SingletonPopup<NewVipLevelPopup>
{
    public Image VipIcon = null!;
    public Text LevelText = null!;
    public Button OkButton = null!;
    public Button BenefitsButton = null!;

    public static void Show(int level)
    {
        NewVipLevelPopup popup = Instance;
        popup.VipIcon.Sprite = Sprite.Load("icons/vip-" + level);
        popup.LevelText.Value = Localize("title_you_got_vip", level);
        // The way to the VIP screen is offered only while no battle screen exists.
        popup.BenefitsButton.GameObject.SetActive(!BattleScreen.Instance.Exists());
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        OkButton.Clicked.SetOnlyListener(Hide);
        BenefitsButton.Clicked.SetOnlyListener(() => VipScreen.OpenFromPopup(this));
    }
}
