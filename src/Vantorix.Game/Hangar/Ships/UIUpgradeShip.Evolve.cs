/*
 * Handles the evolve section of the selected ship, the fusion shortcut and the promotion of a ship
 * or skin. SetInfoEvolveShip displays the stage and what the next one needs, and ClickEvolve
 * checks the same condition again before it takes payment. Evolving pays and records the stage
 * within one call, whereas a promotion asks first and finishes later in PromotionSuccess. Both
 * record the result before they refresh the hangar, which reads it again.
 */
namespace Vantorix.Game;

// Evolving, and the promotion that allows a power level above 30.
public partial class UIUpgradeShip
{
    const int LastStage = 3;

    /// <summary>
    /// Seconds for which the button stays disabled after evolving, so that a hurried second tap does nothing.
    /// </summary>
    const float EvolveLockSeconds = 1.5f;

    public GameObject stoneEvolve = null!;
    public Text txtEvolve = null!;
    public Text txtNumStone = null!;
    public Text txtNeedsLimit = null!;
    public Text txtNeedsPower = null!;
    public Image imgStoneEvolve = null!;
    public Button btnEvolve = null!;
    public GameObject btnFusion = null!;
    public GameObject evolveNeeds = null!;
    public GameObject evolveDone = null!;
    public GameObject notiFullStone = null!;
    public GameObject notiFusion = null!;

    /// <summary>Updates the evolve section, which is hidden from beginners.</summary>
    public void SetInfoEvolveShip()
    {
        stoneEvolve.SetActive(DecodeData.Get(SaveKeys.LEVEL) >= GameNumbers.LEVEL_EVOLVE_OPEN);
        int stage = ItemManager.GetShipUnlockEvolve(ship);
        btnFusion.SetActive(ship <= StoneFusion.LastKind);
        notiFusion.SetActive(StoneGuide.Fusion.Ship == ship);
        bool done = stage >= LastStage;
        // The title names the stage to be reached next, so a ship at stage 1 shows 2. At the last
        // stage it stays at 3.
        txtEvolve.Value = Localize("txt_evolve_state", done ? stage : stage + 1);
        evolveNeeds.SetActive(!done);
        evolveDone.SetActive(done);
        btnEvolve.GameObject.SetActive(!done);
        imgStoneEvolve.Sprite = Sprite.Load($"icons/stone-{ShipPrices.StoneKind(ship):00}");
        // A finished ship has no next stage, so neither price nor requirements are looked up.
        if (done)
            return;
        Price price = ShipPrices.Evolve(ship);
        (int limit, int power) = Ships.NextEvolveRequirement(ship);
        // Stones, limit and power are each compared separately, so the player sees which of them
        // is still short.
        ShowRequirement(txtNumStone, ItemManager.GetEvolveStone(price.StoneKind), price.Stones);
        ShowRequirement(txtNeedsLimit, Ships.Limit(ship), limit);
        ShowRequirement(txtNeedsPower, Ships.Power(ship), power);
        btnEvolve.Dim(!Ships.CanEvolve(ship));
        notiFullStone.SetActive(Ships.CanEvolve(ship));
    }

    static void ShowRequirement(Text text, int owned, int needed)
    {
        text.Value = $"{owned}/{needed}";
        text.Color = owned >= needed ? Color.Hex("#8CF5A4") : Color.White;
    }

    public void ClickEvolve()
    {
        // If the ship cannot evolve, the click opens the explanation of the stages instead.
        if (!Ships.CanEvolve(ship))
        {
            ClickShowEvolveRank();
            return;
        }
        // Without a token the payment did not go through, and nothing may be granted.
        if (Purchase.TryPay(ShipPrices.Evolve(ship), PaymentPurpose.Evolve) is not { } bindingToken)
            return;
        int stage = ItemManager.GetShipUnlockEvolve(ship) + 1;
        ItemManager.SetShipUnlockEvolve(ship, stage);
        // The array starts at 0 and ships at 1. It must receive the same stage as the setter
        // above.
        ItemManager.evolveLevel[ship - 1] = stage;
        AnalyticsManager.Instance.Evolve_Success(ship);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnEvolveShip((ShipType)ship, stage, bindingToken);
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_TRANSFORM10);
        btnEvolve.Interactable = false;
        Invoke(() => btnEvolve.Interactable = true, EvolveLockSeconds);
        // The evolution is already recorded here, so without an open hangar only its display is
        // skipped.
        if (HangarScreen.instance is not { } hangar)
            return;
        hangar.UpdateCP(true);
        hangar.Refresh();
        hangar.stage.Evolve();
    }

    public void ClickShowEvolveRank()
    {
        SoundManager.PlayClick();
        UIInfoEvolveRank.Instance.Show(ship);
    }

    public void ClickOpenFusion()
    {
        SoundManager.PlayClick();
        (int suggestedShip, int kind) = StoneGuide.Fusion;
        // The dialog opens with the guide's stone kind if the guide suggests this ship, and
        // otherwise with the ship's own number as the kind.
        UIDialogFusion.Instance.Show(suggestedShip == ship ? kind : ship);
    }

    public void ClickInfoCP()
    {
        SoundManager.PlayClick();
        PanelCPInfo.Instance.Show();
    }

    public void ClickPromotion() => AskForPromotion(0, ShipPrices.Promotion(ship));

    /// <summary>Skin 0 is the ship itself.</summary>
    public void AskForPromotion(int skin, Price price)
    {
        // The callbacks run after the player's answer, when the field may hold another ship. The
        // copy ties payment and promotion to the ship that was asked about.
        int promotedShip = ship;
        Purchase.ConfirmAndPay(
            price,
            PaymentPurpose.Promotion,
            Localize(skin == 0 ? "hangar_ask_promotion" : "hangar_ask_skin_promotion")
                + "\n"
                + Localize("hangar_price", price.Text)
                + (skin == 0 ? "\n\n" + Localize("hangar_promotion_brings") : ""),
            () => Ships.IsPromoted(promotedShip, skin),
            bindingToken => PromotionSuccess(promotedShip, skin, bindingToken)
        );
    }

    /// <summary>
    /// The parameter deliberately stands in front of the field of the same name, so the promotion
    /// applies to the ship that was paid for.
    /// </summary>
    public void PromotionSuccess(int ship, int skin, string bindingToken)
    {
        Ships.Promote(ship, skin);
        ToastManager.instance.Show(Localize("hangar_promoted"));
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPromotionShipSkin(ship, skin, bindingToken);
        HangarScreen.instance?.ShowUpgrade();
    }
}
