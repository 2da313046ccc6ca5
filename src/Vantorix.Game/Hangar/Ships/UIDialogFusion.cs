/*
 * Takes the player from the choice of stones to the reward. SetUI stores the kind and resets the
 * luck flags, and Refresh turns these and the counts from ItemManager into pictures, chances and a
 * price. ClickFusion passes the flags to StoneFusion.Fuse and starts PlayFusion only if a new kind
 * comes back. PlayFusion holds ItemManager.isUsingFusion during the animation, and the click
 * handlers do nothing while it is set.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The popup where evolve stones are fused.</summary>
public class UIDialogFusion : SingletonPopup<UIDialogFusion>
{
    /// <summary>
    /// Used for the melting tweens and for the wait after them. They must match, so that the stones
    /// return as soon as they have met.
    /// </summary>
    const float MeltSeconds = 1.6f;

    public Image[] imgItemCanFusion = [];
    public Image[] imgItemFusion = [];
    public Text[] txtRate = [];
    public Text[] txtCurrentStone = [];
    public Text txtShipsToCome = null!;
    /// <summary>
    /// Slot 0 is the extra ship, 1 the ticket and 2 the piece. The luck values, the stocks in
    /// ClickLuck and the arguments of Fuse rely on this order.
    /// </summary>
    public FusionLuck[] luck = [];
    public Image fxLightFusion = null!;
    public PriceTag price = null!;
    public Button btnFusion = null!;
    public GameObject btnBack = null!;
    public GameObject btnNext = null!;
    public GameObject luckWords = null!;

    /// <summary>The kind of stones to fuse.</summary>
    public int typeFusion { get; private set; } = 1;

    int Luck => luck.Select(static (slot, i) => slot.isChosen ? StoneFusion.Luck[i] : 0).Sum();

    protected override void Start()
    {
        GameObject.Add<RefreshWhenUncovered>().Look = Refresh;
        btnFusion.OnClick.Set(ClickFusion);
        for (int i = 0; i < luck.Length; i++)
        {
            // A copy for each pass, because the lambdas would otherwise share i and pass
            // luck.Length to ClickLuck.
            int slot = i;
            luck[i].button.OnClick.Set(() => ClickLuck(slot));
        }
    }

    protected override void OnDestroy()
    {
        // PlayFusion cannot clear the flag if the popup is destroyed halfway. Left set, it would
        // block the buttons of the next popup.
        ItemManager.isUsingFusion = false;
        base.OnDestroy();
    }

    public void Show(int kind)
    {
        fxLightFusion.Color = fxLightFusion.Color.WithAlpha(0);
        SetUI(Math.Clamp(kind, 1, StoneFusion.LastKind));
        Show();
    }

    /// <summary>Selects the kind of stones. All luck items are removed, except for a ship that is free.</summary>
    void SetUI(int kind)
    {
        typeFusion = kind;
        btnBack.SetActive(kind > 1);
        btnNext.SetActive(kind < StoneFusion.LastKind);
        // Runs before Refresh, which reads the flags for the chances and for the look of each
        // item.
        for (int i = 0; i < luck.Length; i++)
            luck[i].isChosen = i == 0 && StoneFusion.IsShipFree(kind);
        Refresh();
    }

    void Refresh()
    {
        int owned = ItemManager.GetEvolveStone(typeFusion);
        for (int i = 0; i < imgItemCanFusion.Length; i++)
        {
            imgItemCanFusion[i].Sprite = Stone(typeFusion);
            // Missing stones are faint: with one owned, only the first picture is opaque.
            imgItemCanFusion[i].Color = Color.White.WithAlpha(i < owned ? 1 : 0.3f);
        }
        (int Kind, int Weight)[] outcomes = StoneFusion.Outcomes(typeFusion, Luck);
        int totalWeight = outcomes.Sum(static outcome => outcome.Weight);
        // The rates are differences between rounded running sums. Weights of 50, 47 and 39 give
        // sums of 37, 71 and 100%, so the rates are 37, 34 and 29%. Rounded one by one, they would
        // be 37, 35 and 29%, which makes 101%.
        int weightSum = 0;
        int shownPercent = 0;
        for (int i = 0; i < imgItemFusion.Length; i++)
        {
            imgItemFusion[i].GameObject.SetActive(i < outcomes.Length);
            if (i >= outcomes.Length)
                continue;
            imgItemFusion[i].Sprite = Stone(outcomes[i].Kind);
            weightSum += outcomes[i].Weight;
            // Round the sums instead of the single rates, so that the rates add up to 100%.
            int rate = (int)MathF.Round(100f * weightSum / totalWeight) - shownPercent;
            shownPercent += rate;
            txtRate[i].Value = $"{rate}%";
        }
        for (int i = 0; i < txtCurrentStone.Length; i++)
            txtCurrentStone[i].Value = ItemManager.GetEvolveStone(i + 1).ToString(CultureInfo.InvariantCulture);
        luck[0]
            .Show(
                Sprite.Load(ShipLooks.SpriteOf(typeFusion)),
                StoneFusion.IsShipFree(typeFusion) ? "∞" : "x" + ItemManager.GetNumSpaceShip(typeFusion)
            );
        luck[1].Show(Sprite.Load("icons/ticket-drone"), "x" + ItemManager.GetTicketMiniship());
        luck[2].Show(Sprite.Load("icons/piece"), "x" + ItemManager.GetPiece());
        int gold = StoneFusion.Cost(typeFusion, false, false).Gold;
        // The tag shows the gold alone, and whether it is open depends on the stones alone. Chosen
        // luck items change neither.
        price.Show(new(gold), isOpen: owned >= StoneFusion.StonesPerFusion);
        // A certain result needs no luck.
        luckWords.SetActive(outcomes.Length > 1);
        Array.ForEach(luck, slot => slot.GameObject.SetActive(outcomes.Length > 1));
        txtShipsToCome.Value = HelpsNoOwnedShip(outcomes)
            ? Localize(
                "store_ships_to_come",
                string.Join(", ", outcomes.Select(static outcome => UIUpgradeShip.NameOf(outcome.Kind, 0)))
            )
            : "";
    }

    /// <summary>Whether all possible stones are for ships that the player does not own.</summary>
    static bool HelpsNoOwnedShip((int Kind, int Weight)[] outcomes) =>
        !Array.Exists(outcomes, static outcome => ItemManager.IsStoneUseful(outcome.Kind));

    static Sprite Stone(int kind) => Sprite.Load($"icons/stone-{kind:00}");

    public void ClickNext() => Step(1);

    public void ClickBack() => Step(-1);

    void Step(int by)
    {
        if (ItemManager.isUsingFusion)
            return;
        SoundManager.PlayClick();
        SetUI(Math.Clamp(typeFusion + by, 1, StoneFusion.LastKind));
    }

    void ClickLuck(int slot)
    {
        if (ItemManager.isUsingFusion || (slot == 0 && StoneFusion.IsShipFree(typeFusion)))
            return;
        SoundManager.PlayClick();
        int stock = slot switch
        {
            0 => ItemManager.GetNumSpaceShip(typeFusion),
            1 => ItemManager.GetTicketMiniship(),
            _ => ItemManager.GetPiece(),
        };
        // An item in stock is switched on or off. One that is already chosen can be removed even
        // at a stock of 0, while adding one without stock leads to an offer or a hint.
        if (stock >= 1 || luck[slot].isChosen)
            luck[slot].isChosen = !luck[slot].isChosen;
        else if (slot == 0)
            AskForShip(typeFusion);
        else
            Purchase.TellWhatIsMissing(slot == 1 ? new Price(Tickets: 1) : new Price(Pieces: 1));
        Refresh();
    }

    /// <summary>
    /// Offers a ship for a single use, not the ship itself. After the purchase, it is added to the fusion.
    /// </summary>
    void AskForShip(int kind)
    {
        if (StoneFusion.PriceOfShip(kind) is not { } cost)
        {
            ToastManager.instance.Show(Localize("fusion_none_left"));
            return;
        }
        Purchase.ConfirmAndPay(
            cost,
            PaymentPurpose.Booster,
            Localize("clan_buy_ask", UIUpgradeShip.NameOf(kind, 0), cost.Text)
                + "\n\n"
                + Localize("item_extra_ship_about"),
            () => ExtraShips.Stock(kind) > 0,
            _ =>
            {
                // The bought ship goes into the stock first, because Fuse takes it from there
                // unless the ship is free.
                ItemManager.AddNumSpaceShip(kind, 1);
                MGEncryptedData.Save(false);
                Purchase.PlaySound();
                luck[0].isChosen = true;
                Refresh();
            }
        );
    }

    public void ClickFusion()
    {
        if (ItemManager.isUsingFusion)
            return;
        SoundManager.PlayClick();
        if (ItemManager.GetEvolveStone(typeFusion) < StoneFusion.StonesPerFusion)
        {
            ToastManager.instance.Show(Localize(LocalizationKey.txt_not_enough_fusion));
            return;
        }
        // The payment and the new stone are settled inside this call. A result of 0 means that
        // something was missing, so there is nothing to animate.
        int newKind = StoneFusion.Fuse(typeFusion, luck[0].isChosen, luck[1].isChosen, luck[2].isChosen);
        if (newKind != 0)
            StartRoutine(PlayFusion(newKind));
    }

    /// <summary>Plays the fusion. The new stone has already been granted.</summary>
    IEnumerator PlayFusion(int newKind)
    {
        ItemManager.isUsingFusion = true;
        btnFusion.Interactable = false;
        // The tweens pull the stones to the average of these places, and the loop after the wait
        // needs the places to put them back.
        Vector2[] places = [.. imgItemCanFusion.Select(static stone => stone.Transform.LocalPosition)];
        Vector2 middle = places.Aggregate(Vector2.Add) / places.Length;
        foreach (Image stone in imgItemCanFusion)
        {
            stone.Transform.TweenLocalPosition(middle, MeltSeconds).Ease(Ease.InBack).Unscaled();
            // Without the last argument, two full turns could count as none, since 720 and 0
            // degrees are the same direction.
            stone.Transform.TweenLocalRotation(720, MeltSeconds, shortest: false).Ease(Ease.InQuad).Unscaled();
        }
        fxLightFusion.TweenAlpha(1, MeltSeconds).Ease(Ease.InCubic).Unscaled();
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_TRANSFORM10);
        // Real time matches the unscaled tweens. A wait in game time could drift from them when
        // the game is slowed or paused.
        yield return Wait.RealSeconds(MeltSeconds);
        for (int i = 0; i < places.Length; i++)
        {
            imgItemCanFusion[i].Transform.LocalPosition = places[i];
            imgItemCanFusion[i].Transform.LocalRotation = 0;
        }
        fxLightFusion.TweenAlpha(0, 0.5f).Unscaled();
        btnFusion.Interactable = true;
        ItemManager.isUsingFusion = false;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS);
        // Kinds start at 1, so kind 1 is EVOLVE_STONE_1 itself, and kind 4 lies three values after
        // it. The list is for display, as Fuse has already added the stone.
        UIRewardAll.instance.Show(new RewardList().Show(TypeRewardAll.EVOLVE_STONE_1 + (newKind - 1), 1));
        // Clears the luck items that were used and shows the stocks after the payment.
        SetUI(typeFusion);
        HangarScreen.instance?.Refresh();
    }

    public void ClickClose()
    {
        // Closing has to wait for the animation, so that PlayFusion can put the stones back and
        // show the reward.
        if (ItemManager.isUsingFusion)
            return;
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>An item that can be added to the fusion for luck.</summary>
public class FusionLuck : Component
{
    public Button button = null!;
    public Image frame = null!;
    public Image picture = null!;
    public Text label = null!;

    public bool isChosen { get; set; }

    /// <summary>
    /// Reads isChosen, so the flag must be set first. Changing the flag alone leaves the picture,
    /// frame and button as they were.
    /// </summary>
    public void Show(Sprite sprite, string stock)
    {
        picture.Sprite = sprite;
        picture.Effects.Grey = isChosen ? 0 : 0.8f;
        frame.Sprite = Sprite.Load(isChosen ? "ui/panel-card-selected" : "ui/panel-inset");
        // Prevents the second half of a double click from removing what the first half has added.
        button.Subject = isChosen ? "take out" : "";
        label.Value = stock;
    }
}
