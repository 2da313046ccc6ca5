namespace Vantorix.Game;

/// <summary>
/// The hangar: a strip of all ships. The selected one is shown in the middle and can be bought and upgraded.
/// </summary>
public partial class HangarScreen : Component
{
    const float EffectSeconds = 0.5f;
    const float CountSeconds = 0.8f;

    static HangarScreen? live;

    public static HangarScreen? instance => live.IsAlive() ? live : null;

    public UIUpgradeShip uiUpgrade = null!;
    public UpgradeWP upgradePower = null!;
    public UpgradeWP upgradeLimit = null!;
    public HangarStage stage = null!;
    public ShipCard[] cards = [];
    public ScrollRect list = null!;
    public GameObject next = null!;
    public GameObject back = null!;
    public Text txtCombatPower = null!;
    public Text txtGain = null!;

    /// <summary>The ship that is shown, from 1.</summary>
    public int index { get; private set; } = 1;

    /// <summary>Whether an upgrade effect is playing.</summary>
    public bool isUpgrade { get; private set; }

    float shownPower;

    protected override void Wake() => live = this;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        ItemManager.UpdateCP(false, true);
        ShowCombatPower(shownPower = ItemManager.combatPower);
        txtGain.Color = txtGain.Color.WithAlpha(0);
        for (int i = 0; i < cards.Length; i++)
        {
            int ship = i + 1;
            cards[i].button.OnClick.Set(() => ClickSpaceship(ship));
        }
        ItemManager.UpdateSkin();
        int triedSkin = TakeAndClear(ref ItemManager.skinTryNow);
        Select(FirstShip());
        if (ItemManager.miniShipTryNow != 0)
        {
            uiUpgrade.ShowTab(UIUpgradeShip.DroneTab);
            uiUpgrade.drones.Select(TakeAndClear(ref ItemManager.miniShipTryNow));
            ItemManager.UpdateDroneSkin();
        }
        else if (triedSkin != 0)
        {
            uiUpgrade.ShowTab(UIUpgradeShip.SkinTab);
            uiUpgrade.skins.ShowSkin(triedSkin);
        }
        GameObject.Add<RefreshWhenUncovered>().Look = () =>
        {
            UpdateCP(false);
            Refresh();
        };
        // Scroll one frame later, because the strip has no size before its first layout.
        Invoke(() => list.Show(cards[index - 1].Rect), 0);
    }

    public void ClickSpaceship(int ship)
    {
        if (ship == index)
            return;
        SoundManager.PlayClick();
        Select(ship);
    }

    public void HandlerClickNext() => Step(1);

    public void HandlerClickBack() => Step(-1);

    void Step(int by)
    {
        if (uiUpgrade.ShowsDrones)
            uiUpgrade.drones.ClickSelectMini(uiUpgrade.drones.drone + by);
        else
            ClickSpaceship(Math.Clamp(index + by, 1, GameNumbers.MAX_SHIP));
    }

    public void ShowArrows(bool isBack, bool isNext)
    {
        back.SetActive(isBack);
        next.SetActive(isNext);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        ItemManager.EndTrial();
        uiUpgrade.LeaveSkins();
        WaitScene.LoadScene(SceneHistory.PreviousScene ?? (ItemManager.isBackSelectLV ? "ChoseLevel" : "Home"));
    }

    public void Select(int ship)
    {
        int from = index;
        index = ship;
        CheckNotiUpgrade.MarkShipSeen(ship);
        stage.Show(ship, ship >= from ? 1 : -1);
        ShowArrows(ship > 1, ship < GameNumbers.MAX_SHIP);
        Refresh();
        list.Show(cards[ship - 1].Rect);
    }

    /// <summary>Updates everything that a purchase can change.</summary>
    public void Refresh()
    {
        uiUpgrade.Show(index);
        upgradePower.Show(index);
        upgradeLimit.Show(index);
        for (int i = 0; i < cards.Length; i++)
            cards[i].Show(i + 1, i + 1 == index);
    }

    /// <summary>
    /// Runs after a ship, skin or drone has gained a level. Each level after its promotion gives a tech core.
    /// </summary>
    public void AfterUpgrade(bool bringsCore)
    {
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.Upgrade, 1);
        if (bringsCore)
        {
            TechManager.CheckTechPointHaving();
            UIRewardAll.instance.Show(new RewardList().Show(TypeRewardAll.TECH_CORE, 1));
        }
        ShowUpgrade();
    }

    public void ShowUpgrade()
    {
        UpdateCP(true);
        Refresh();
        ShowFxUpgrade();
    }

    /// <summary>Counts up to the new combat power, and shows the gain.</summary>
    public void UpdateCP(bool save)
    {
        ItemManager.UpdateCP(false, save);
        int gain = ItemManager.combatPower - (int)shownPower;
        if (gain == 0)
            return;
        Tweens.KillAll(txtCombatPower.GameObject);
        txtCombatPower.Transform.LocalScale = System.Numerics.Vector2.One;
        txtCombatPower.Transform.PunchScale(new(0.25f), CountSeconds, 2);
        Tween
            .Value(shownPower, ItemManager.combatPower, CountSeconds, ShowCombatPower, txtCombatPower.GameObject)
            .Ease(Ease.OutCubic);
        shownPower = ItemManager.combatPower;
        if (gain > 0)
            ShowGain(gain);
    }

    void ShowCombatPower(float power) => txtCombatPower.Value = Number(MathF.Round(power));

    void ShowGain(int gain)
    {
        txtGain.Value = Number(gain, "+#,0");
        Tweens.KillAll(txtGain.GameObject);
        UIRect place = txtGain.GameObject.Get<UIRect>()!;
        place.AnchoredPosition = new(0, 270);
        place.TweenAnchored(new(0, 350), 1.4f).Ease(Ease.OutCubic);
        txtGain.Color = txtGain.Color.WithAlpha(1);
        txtGain.TweenAlpha(0, 0.5f).Delay(0.9f);
    }

    public void ShowFxUpgrade()
    {
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        stage.Celebrate(false);
        isUpgrade = true;
        Invoke(() => isUpgrade = false, EffectSeconds);
    }

    public void ShowFxUnlock()
    {
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UNLOCK);
        stage.Celebrate(true);
    }

    /// <summary>Starts a battle that does not count, to try the ship, skin or drone on display.</summary>
    public void TryNow()
    {
        SoundManager.PlayClick();
        GameManager.levelScene = 0;
        if (uiUpgrade.ShowsDrones)
        {
            UIMiniShip drones = uiUpgrade.drones;
            ItemManager.startShip = 0;
            ItemManager.shipTryNow = 0;
            ItemManager.miniShipTryNow = drones.drone;
            ItemManager.indexSkinDrone[drones.drone - 1] = drones.skin;
        }
        else
        {
            ItemManager.startShip = index - 1;
            ItemManager.shipTryNow = index;
            ItemManager.SkinOf(index) = ItemManager.skinTryNow = uiUpgrade.skins.indexShow;
        }
        WaitScene.LoadScene("Loading");
    }
}
