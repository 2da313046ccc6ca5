namespace Vantorix.Game;

/// <summary>
/// The hangar: a strip of all ships. The selected one is shown in the middle and can be bought and upgraded.
/// </summary>
public partial class HangarScreen : Component
{
    const float UpgradeEffectSeconds = 0.5f;
    const float CombatPowerCountSeconds = 0.8f;

    static HangarScreen? lastInstance;

    public static HangarScreen? Instance => lastInstance.Exists() ? lastInstance : null;

    public HangarDetailsPanel DetailsPanel = null!;
    public ShipUpgradeCard PowerUpgradeCard = null!;
    public ShipUpgradeCard LimitUpgradeCard = null!;
    public HangarStage Stage = null!;
    public GameObject ShipList = null!;
    public ScrollRect ShipStrip = null!;
    public GameObject NextArrow = null!;
    public GameObject PreviousArrow = null!;
    public Text CombatPowerText = null!;
    public Text CombatPowerGainText = null!;

    public readonly List<HangarCard> ShipCards = [];

    public int SelectedShip { get; private set; } = 1;

    /// <summary>Whether the effect of an upgrade is playing. Meanwhile, the player cannot start another one.</summary>
    public bool IsPlayingUpgrade { get; private set; }

    float shownCombatPower;

    protected override void Wake() => lastInstance = this;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        CombatPowerCalculator.Recalculate(saveToCloud: true);
        shownCombatPower = PlayerSession.CombatPower;
        ShowCombatPower(shownCombatPower);
        CombatPowerGainText.Color = CombatPowerGainText.Color.WithAlpha(0);
        EquippedLooks.EquipShipSkins();
        SelectAtStart();
        GameObject.Add<RefreshWhenUncovered>().Refresh = () =>
        {
            UpdateCombatPower(saveToCloud: false);
            Refresh();
        };
        // Scroll one frame later, because the strip has no size before its first layout.
        CallLater(() => ShipStrip.ScrollTo(ShipCards[SelectedShip - 1].Rect), 0);
    }

    /// <summary>
    /// Opens the page of the ship, skin or drone that the player has just tried, or of the first ship.
    /// </summary>
    void SelectAtStart()
    {
        int triedSkin = TakeAndClear(ref CurrentTrial.Skin);
        (int ship, int drone) = ChooseFirstShipAndDrone();
        Select(ship);
        if (drone != 0)
        {
            DetailsPanel.ShowTab(HangarDetailsPanel.DroneTab);
            DetailsPanel.DronesPage.Select(drone);
            EquippedLooks.EquipDroneSkins();
        }
        else if (triedSkin != 0)
        {
            DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
            DetailsPanel.SkinsPage.PreviewSkin(triedSkin);
        }
    }

    public void ClickShip(int ship)
    {
        if (ship == SelectedShip)
            return;
        SoundManager.PlayClick();
        Select(ship);
    }

    public void ClickNext() => SelectNeighbour(1);

    public void ClickPrevious() => SelectNeighbour(-1);

    void SelectNeighbour(int step)
    {
        if (DetailsPanel.ShowsDrones)
            DetailsPanel.DronesPage.ClickDrone(DetailsPanel.DronesPage.SelectedDrone + step);
        else
            ClickShip(Math.Clamp(SelectedShip + step, 1, GameNumbers.ShipCount));
    }

    public void ShowArrows(bool hasPrevious, bool hasNext)
    {
        PreviousArrow.SetActive(hasPrevious);
        NextArrow.SetActive(hasNext);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        CurrentTrial.End();
        DetailsPanel.OfferPreviewedSkinPieces();
        LoadingOverlay.LoadScene(
            SceneHistory.PreviousScene ?? (NextScreen.ShouldReturnToLevelMap ? "CampaignMap" : "Home")
        );
    }

    public void Select(int ship)
    {
        int side = ship >= SelectedShip ? 1 : -1;
        SelectedShip = ship;
        HangarNews.MarkShipSeen(ship);
        Stage.ShowShip(ship, side);
        ShowArrows(ship > 1, ship < GameNumbers.ShipCount);
        Refresh();
        ShipStrip.ScrollTo(ShipCards[ship - 1].Rect);
    }

    /// <summary>Updates everything that a purchase can change.</summary>
    public void Refresh()
    {
        DetailsPanel.Show(SelectedShip);
        PowerUpgradeCard.Show(SelectedShip);
        LimitUpgradeCard.Show(SelectedShip);
        int[] ships = [.. Enumerable.Range(1, GameNumbers.ShipCount)];
        ShipCards.Fill(ShipList, "UI/ShipCard", ships, (card, ship, _) => ShowCard(card, ship));
    }

    void ShowCard(HangarCard card, int ship)
    {
        card.ShowShip(ship, ship == SelectedShip);
        card.Button.Clicked.SetOnlyListener(() => ClickShip(ship));
    }

    /// <summary>Call this after a ship, skin or drone has gained a level.</summary>
    /// <param name="bringsTechCore">Whether it was already promoted. Each level from there brings a tech core.</param>
    public void CompleteUpgrade(bool bringsTechCore)
    {
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.Upgrade, 1);
        if (bringsTechCore)
        {
            TechProgress.RecalculateCoresAndStrengths();
            RewardPopup.Instance.Show(new RewardList().AddGranted(RewardType.TechCore, 1));
        }
        ShowUpgradeResult();
    }

    public void ShowUpgradeResult()
    {
        UpdateCombatPower(saveToCloud: true);
        Refresh();
        PlayUpgradeEffects();
    }

    /// <summary>Counts up to the new combat power, and shows the gain.</summary>
    public void UpdateCombatPower(bool saveToCloud)
    {
        CombatPowerCalculator.Recalculate(saveToCloud);
        int gain = PlayerSession.CombatPower - (int)shownCombatPower;
        if (gain == 0)
            return;
        Tweens.StopAll(CombatPowerText.GameObject);
        CombatPowerText.Transform.LocalScale = System.Numerics.Vector2.One;
        CombatPowerText.Transform.BounceScale(new(0.25f), CombatPowerCountSeconds, 2);
        Tween
            .Value(
                shownCombatPower,
                PlayerSession.CombatPower,
                CombatPowerCountSeconds,
                ShowCombatPower,
                CombatPowerText.GameObject
            )
            .Ease(Ease.OutCubic);
        shownCombatPower = PlayerSession.CombatPower;
        if (gain > 0)
            ShowCombatPowerGain(gain);
    }

    void ShowCombatPower(float power) => CombatPowerText.Value = FormatNumber(MathF.Round(power));

    void ShowCombatPowerGain(int gain)
    {
        CombatPowerGainText.Value = FormatNumber(gain, "+#,0");
        Tweens.StopAll(CombatPowerGainText.GameObject);
        // The text rises and fades out.
        UIRect rect = CombatPowerGainText.GameObject.Get<UIRect>()!;
        rect.AnchoredPosition = new(0, 270);
        rect.TweenAnchoredPosition(new(0, 350), 1.4f).Ease(Ease.OutCubic);
        CombatPowerGainText.Color = CombatPowerGainText.Color.WithAlpha(1);
        CombatPowerGainText.TweenAlpha(0, 0.5f).Delay(0.9f);
    }

    public void PlayUpgradeEffects()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        Stage.Celebrate(isNew: false);
        IsPlayingUpgrade = true;
        CallLater(() => IsPlayingUpgrade = false, UpgradeEffectSeconds);
    }

    public void PlayUnlockEffects()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.Unlock);
        Stage.Celebrate(isNew: true);
    }

    /// <summary>Starts a battle that does not count, to try the ship, skin or drone on display.</summary>
    public void StartTrial()
    {
        SoundManager.PlayClick();
        CurrentBattle.Level = 0;
        if (DetailsPanel.ShowsDrones)
            PrepareDroneTrial(DetailsPanel.DronesPage.SelectedDrone, DetailsPanel.DronesPage.ShownSkin);
        else
            PrepareShipTrial(SelectedShip, DetailsPanel.SkinsPage.PreviewedSkin);
        LoadingOverlay.LoadScene("LoadingCampaign");
    }

    static void PrepareShipTrial(int ship, int skin)
    {
        CurrentTrial.Ship = ship;
        CurrentTrial.Skin = skin;
        BattleEquipment.StartShip = ship;
        BattleSkins.SetSkin(ship, skin);
    }

    /// <summary>A drone is tried with the first ship, which every player owns.</summary>
    static void PrepareDroneTrial(int drone, int skin)
    {
        CurrentTrial.Ship = 0;
        CurrentTrial.Drone = drone;
        BattleEquipment.StartShip = 1;
        DroneController.SetSkin(drone, skin);
    }
}
