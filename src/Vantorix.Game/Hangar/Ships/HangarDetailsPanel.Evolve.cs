/*
 * Runs the evolve section for the selected ship, and the paid promotion of a ship or one of its
 * skins. ShowEvolveSection compares what the player has with what the next stage needs.
 * ClickEvolve checks this again, pays, stores the new stage and only then asks HangarScreen to
 * refresh. Promotion first asks the player, so its result arrives in a callback. The methods share
 * the ship field, which Show sets before it calls ShowEvolveSection.
 */
namespace Vantorix.Game;

// Evolving, and the promotion that allows a power level above 30.
public partial class HangarDetailsPanel
{
    /// <summary>
    /// Stage 0 means not evolved yet, and from stage 3 on there is nothing left to buy.
    /// </summary>
    const int LastEvolveStage = 3;

    /// <summary>
    /// Seconds for which the button stays disabled after evolving, so that a hurried second tap does nothing.
    /// </summary>
    const float EvolveLockSeconds = 1.5f;

    public GameObject EvolveSection = null!;
    public Text EvolveStageText = null!;
    public Text NeededStonesText = null!;
    public Text NeededLimitText = null!;
    public Text NeededPowerText = null!;
    public Image StoneImage = null!;
    public Button EvolveButton = null!;
    public GameObject FusionButton = null!;
    public GameObject EvolveRequirements = null!;
    public GameObject FullyEvolvedMark = null!;
    public GameObject EvolveRedDot = null!;
    public GameObject FusionRedDot = null!;

    /// <summary>Updates the evolve section, which is hidden from beginners.</summary>
    void ShowEvolveSection()
    {
        EvolveSection.SetActive(ProtectedData.Get(SaveKeys.CampaignLevel) >= GameNumbers.EvolveUnlockLevel);
        FusionButton.SetActive(ship <= StoneFusion.LastKind);
        FusionRedDot.SetActive(StoneGuide.SuggestedFusion.Ship == ship);
        int stage = PlayerHangar.GetEvolveStage(ship);
        bool isFullyEvolved = stage >= LastEvolveStage;
        // Names the stage being worked towards: a ship at stage 1 shows 2, but a ship at stage 3
        // stays at 3.
        EvolveStageText.Value = Localize("txt_evolve_state", isFullyEvolved ? stage : stage + 1);
        EvolveRequirements.SetActive(!isFullyEvolved);
        FullyEvolvedMark.SetActive(isFullyEvolved);
        EvolveButton.GameObject.SetActive(!isFullyEvolved);
        StoneImage.Sprite = Sprite.Load($"icons/stone-{ShipPrices.GetStoneKind(ship):00}");
        // After the last stage there is no next price or requirement to look up.
        if (isFullyEvolved)
            return;
        Price price = ShipPrices.GetNextEvolveStagePrice(ship);
        (int limit, int power) = Ships.GetNextEvolveRequirement(ship);
        ShowRequirement(NeededStonesText, StoneStock.GetCount(price.StoneKind), price.Stones);
        ShowRequirement(NeededLimitText, Ships.GetLimitLevel(ship), limit);
        ShowRequirement(NeededPowerText, Ships.GetPowerLevel(ship), power);
        // The button is dimmed but stays clickable, because ClickEvolve answers a tap with the
        // list of requirements.
        EvolveButton.Dim(!Ships.CanEvolve(ship));
        EvolveRedDot.SetActive(Ships.CanEvolve(ship));
    }

    /// <summary>
    /// Having 12 of 20 gives "12/20" in white. From 20 on, the text turns green, also when the
    /// player has more than needed.
    /// </summary>
    static void ShowRequirement(Text text, int owned, int needed)
    {
        text.Value = $"{FormatNumber(owned)}/{needed}";
        text.Color = owned >= needed ? Color.FromHex("#8CF5A4") : Color.White;
    }

    /// <summary>Evolves the ship, or shows the requirements if something is missing.</summary>
    public void ClickEvolve()
    {
        if (!Ships.CanEvolve(ship))
        {
            // This plays the click sound itself, so none is played here.
            ShowEvolveRequirements();
            return;
        }
        // Without a token nothing was paid, so the stage must stay as it is. The price depends on
        // the current stage and is therefore read before the stage goes up.
        if (Purchase.TryPay(ShipPrices.GetNextEvolveStagePrice(ship), PaymentPurpose.Evolve) is not { } bindingToken)
            return;
        int stage = PlayerHangar.GetEvolveStage(ship) + 1;
        PlayerHangar.SetEvolveStage(ship, stage);
        // BattleEquipment holds its own stage for each ship, so it must get the same value as
        // PlayerHangar.
        BattleEquipment.EvolveStages[ship] = stage;
        AnalyticsManager.Instance.ReportShipEvolved(ship);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipEvolved(ship, stage, bindingToken);
        SoundManager.Instance.PlayInterfaceSound(Sounds.Ship10Transform);
        EvolveButton.Interactable = false;
        CallLater(() => EvolveButton.Interactable = true, EvolveLockSeconds);
        // The new stage is already stored here. Only the steps below need an open hangar.
        if (HangarScreen.Instance is not { } hangar)
            return;
        hangar.UpdateCombatPower(saveToCloud: true);
        hangar.Refresh();
        hangar.Stage.PreviewEvolvedForm();
    }

    /// <summary>Opens the list of all evolve stages and what they require.</summary>
    public void ShowEvolveRequirements()
    {
        SoundManager.PlayClick();
        EvolveRankPopup.Instance.Show(ship);
    }

    public void ClickStoneFusion()
    {
        SoundManager.PlayClick();
        (int suggestedShip, int kind) = StoneGuide.SuggestedFusion;
        // Opens at the suggested kind if the suggestion is for this ship, otherwise at the kind
        // with the ship's own number. With ship 3 selected, the suggestion (3, 5) opens kind 5,
        // while (4, 2) opens kind 3.
        StoneFusionPopup.Instance.Show(suggestedShip == ship ? kind : ship);
    }

    public void ClickCombatPowerInfo()
    {
        SoundManager.PlayClick();
        CombatPowerInfoPopup.Instance.Show();
    }

    public void ClickPromotion() => AskForPromotion(skin: 0, ShipPrices.GetPromotionPrice(ship));

    /// <summary>Offers to promote a skin of the ship.</summary>
    /// <param name="skin">0 for the ship itself.</param>
    public void AskForPromotion(int skin, Price price)
    {
        // The selection can change while the question is open, so the callbacks use this copy and
        // not the field.
        int promotedShip = ship;
        bool isShipItself = skin == 0;
        string question = Localize(isShipItself ? "hangar_ask_promotion" : "hangar_ask_skin_promotion");
        string benefit = isShipItself ? "\n\n" + Localize("hangar_promotion_brings") : "";
        Purchase.ConfirmAndPay(
            price,
            PaymentPurpose.Promotion,
            question + "\n" + Localize("hangar_price", price.Text) + benefit,
            () => Ships.IsPromoted(promotedShip, skin),
            bindingToken => Promote(promotedShip, skin, bindingToken)
        );
    }

    /// <summary>
    /// Runs once the payment has given a token. It is static and takes the ship as a parameter, so
    /// it cannot pick up a newer selection. The hangar may be closed by then, which skips only the
    /// display of the result.
    /// </summary>
    static void Promote(int promotedShip, int skin, string bindingToken)
    {
        Ships.Promote(promotedShip, skin);
        ToastManager.Instance.Show(Localize("hangar_promoted"));
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipSkinPromotion(promotedShip, skin, bindingToken);
        HangarScreen.Instance?.ShowUpgradeResult();
    }
}
