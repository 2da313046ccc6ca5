/*
 * Lets the player choose stones and luck items, previews the chances and presents the result. Show
 * and the arrow buttons lead to SelectKind, which resets the luck items and calls Refresh to
 * redraw everything from the stocks and choices. ClickFuse lets StoneFusion.Fuse pay, grant and
 * save before PlayFusion starts, so the animation only presents a finished result. While it runs,
 * OpenScreens.IsFusingStones makes the click handlers return at once.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The popup where evolve stones are fused. It shows the chances of all results, and the player can add items for luck.
/// </summary>
public class StoneFusionPopup : SingletonPopup<StoneFusionPopup>
{
    const float MeltSeconds = 1.6f;

    // The places of the luck items.
    const int ShipSlot = 0;
    const int TicketSlot = 1;
    const int PieceSlot = 2;

    public Image[] SourceStoneImages = [];
    public Image[] OutcomeImages = [];
    public Text[] OutcomeChanceTexts = [];
    public Text[] OwnedStonesTexts = [];
    public Text UnownedShipsText = null!;
    /// <summary>
    /// The order must be ship, ticket, piece, because the index selects both the slot and the entry
    /// in StoneFusion.LuckPerItem.
    /// </summary>
    public FusionLuckItem[] LuckItems = [];
    public Image FusionLight = null!;
    public PriceTag Price = null!;
    public Button FuseButton = null!;
    public GameObject PreviousButton = null!;
    public GameObject NextButton = null!;
    public GameObject LuckCaption = null!;

    /// <summary>The kind of stones to fuse.</summary>
    public int SelectedKind { get; private set; } = 1;

    /// <summary>
    /// Sums the luck of the chosen slots, such as 6 + 24 = 30 for ship and piece.
    /// </summary>
    int ChosenLuck => LuckItems.Select(static (slot, i) => slot.IsChosen ? StoneFusion.LuckPerItem[i] : 0).Sum();

    protected override void Start()
    {
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        FuseButton.Clicked.SetOnlyListener(ClickFuse);
        for (int i = 0; i < LuckItems.Length; i++)
        {
            // Each lambda needs its own copy. They would otherwise share i, which equals
            // LuckItems.Length after the loop.
            int slot = i;
            LuckItems[i].Button.Clicked.SetOnlyListener(() => ClickLuckItem(slot));
        }
    }

    protected override void OnDestroy()
    {
        // The popup may go away during the animation, before PlayFusion clears the flag. It would
        // then stay set, and a new popup would ignore its clicks.
        OpenScreens.IsFusingStones = false;
        base.OnDestroy();
    }

    /// <summary>
    /// Opens with a kind that can be fused: 0 becomes 1, and 10 becomes 9. The content is filled in
    /// before the popup is shown.
    /// </summary>
    public void Show(int kind)
    {
        FusionLight.Color = FusionLight.Color.WithAlpha(0);
        SelectKind(Math.Clamp(kind, 1, StoneFusion.LastKind));
        Show();
    }

    /// <summary>Selects the kind of stones. All luck items are removed, except for a ship that is free.</summary>
    void SelectKind(int kind)
    {
        SelectedKind = kind;
        PreviousButton.SetActive(kind > 1);
        NextButton.SetActive(kind < StoneFusion.LastKind);
        // The choices cannot carry over, since the extra ship must match the kind. They must be
        // set before Refresh, which computes the chances from them.
        for (int i = 0; i < LuckItems.Length; i++)
            LuckItems[i].IsChosen = i == ShipSlot && StoneFusion.IsShipLuckFree(kind);
        Refresh();
    }

    /// <summary>
    /// Redraws the popup without changing the kind, the choices or the stocks, so it can be
    /// repeated freely. Code that changes one of them must call it afterwards.
    /// </summary>
    void Refresh()
    {
        int owned = StoneStock.GetCount(SelectedKind);
        for (int i = 0; i < SourceStoneImages.Length; i++)
        {
            SourceStoneImages[i].Sprite = LoadStoneSprite(SelectedKind);
            SourceStoneImages[i].Color = Color.White.WithAlpha(i < owned ? 1 : 0.3f);
        }
        for (int i = 0; i < OwnedStonesTexts.Length; i++)
            OwnedStonesTexts[i].Value = FormatNumber(StoneStock.GetCount(i + 1));
        int gold = StoneFusion.GetPrice(SelectedKind, withTicket: false, withPiece: false).Gold;
        Price.Show(new(gold), isOpen: owned >= StoneFusion.StonesPerFusion);
        (int Kind, int Weight)[] outcomes = StoneFusion.GetOutcomes(SelectedKind, ChosenLuck);
        ShowOutcomes(outcomes);
        // A certain result needs no luck.
        ShowLuckItems(isShown: outcomes.Length > 1);
    }

    void ShowOutcomes((int Kind, int Weight)[] outcomes)
    {
        int totalWeight = outcomes.Sum(static outcome => outcome.Weight);
        // Each chance is the rounded sum so far minus what is already shown. For kinds below 8
        // with only a ticket, the weights 50, 39 and 23 give sums of 45, 79 and 100%, shown as 45,
        // 34 and 21%. Rounded singly, they would be 45, 35 and 21%, or 101% in all.
        int weightSum = 0;
        int shownPercent = 0;
        for (int i = 0; i < OutcomeImages.Length; i++)
        {
            OutcomeImages[i].GameObject.SetActive(i < outcomes.Length);
            if (i >= outcomes.Length)
                continue;
            OutcomeImages[i].Sprite = LoadStoneSprite(outcomes[i].Kind);
            weightSum += outcomes[i].Weight;
            // Round the sums instead of the single chances, so that the chances add up to 100%.
            int percent = (int)MathF.Round(100f * weightSum / totalWeight) - shownPercent;
            shownPercent += percent;
            OutcomeChanceTexts[i].Value = $"{percent}%";
        }
        string shipNames = string.Join(
            ", ",
            outcomes.Select(static outcome => HangarDetailsPanel.GetShipName(outcome.Kind, 0))
        );
        UnownedShipsText.Value = HelpsOwnedShip(outcomes) ? "" : Localize("store_ships_to_come", shipNames);
    }

    /// <summary>
    /// Kind 9 has a single outcome, so the items are hidden there. A free ship stays chosen but
    /// changes nothing, as GetOutcomes ignores the luck for that kind.
    /// </summary>
    void ShowLuckItems(bool isShown)
    {
        LuckCaption.SetActive(isShown);
        foreach (FusionLuckItem item in LuckItems)
            item.GameObject.SetActive(isShown);
        string shipStock = StoneFusion.IsShipLuckFree(SelectedKind) ? "∞" : "x" + GetLuckItemStock(ShipSlot);
        LuckItems[ShipSlot].Show(Sprite.Load(ShipLooks.GetSpriteName(SelectedKind)), shipStock);
        LuckItems[TicketSlot].Show(Sprite.Load("icons/ticket-drone"), "x" + FormatNumber(GetLuckItemStock(TicketSlot)));
        LuckItems[PieceSlot].Show(Sprite.Load("icons/piece"), "x" + FormatNumber(GetLuckItemStock(PieceSlot)));
    }

    int GetLuckItemStock(int slot) =>
        slot switch
        {
            ShipSlot => PlayerHangar.GetExtraShipCount(SelectedKind),
            TicketSlot => ItemStock.GetDroneTickets(),
            _ => ItemStock.GetShipPieces(),
        };

    /// <summary>Whether any of the possible stones is for a ship that the player owns.</summary>
    static bool HelpsOwnedShip((int Kind, int Weight)[] outcomes) =>
        Array.Exists(outcomes, static outcome => StoneLottery.IsUseful(outcome.Kind));

    static Sprite LoadStoneSprite(int kind) => Sprite.Load($"icons/stone-{kind:00}");

    public void ClickNext() => SelectNeighbourKind(1);

    public void ClickPrevious() => SelectNeighbourKind(-1);

    void SelectNeighbourKind(int step)
    {
        if (OpenScreens.IsFusingStones)
            return;
        SoundManager.PlayClick();
        SelectKind(Math.Clamp(SelectedKind + step, 1, StoneFusion.LastKind));
    }

    void ClickLuckItem(int slot)
    {
        bool isFree = slot == ShipSlot && StoneFusion.IsShipLuckFree(SelectedKind);
        if (OpenScreens.IsFusingStones || isFree)
            return;
        SoundManager.PlayClick();
        // A chosen item can be taken out even if its stock is 0. Only adding one needs stock.
        if (GetLuckItemStock(slot) >= 1 || LuckItems[slot].IsChosen)
            LuckItems[slot].IsChosen = !LuckItems[slot].IsChosen;
        else if (slot == ShipSlot)
            AskToBuyExtraShip(SelectedKind);
        else
            Purchase.ShowMissingResources(slot == TicketSlot ? new Price(Tickets: 1) : new Price(Pieces: 1));
        Refresh();
    }

    /// <summary>
    /// Offers a ship for a single use, not the ship itself. After the purchase, it is added to the fusion.
    /// </summary>
    void AskToBuyExtraShip(int kind)
    {
        // Ships 8 and 9 have no price, so the player gets a message instead. Ship 1 is free, and
        // ClickLuckItem returns before it gets here.
        if (StoneFusion.GetExtraShipPrice(kind) is not { } price)
        {
            ToastManager.Instance.Show(Localize("fusion_none_left"));
            return;
        }
        Purchase.ConfirmAndPay(
            price,
            PaymentPurpose.Booster,
            Localize("shop_buy_ask", HangarDetailsPanel.GetShipName(kind, 0), price.Text)
                + "\n\n"
                + Localize("item_extra_ship_about"),
            () => ExtraShips.GetStock(kind) > 0,
            _ =>
            {
                // The ship must be in stock before it counts as chosen, because Fuse uses one up
                // and returns 0 if there is none.
                PlayerHangar.AddExtraShips(kind, 1);
                SaveData.Save();
                Purchase.PlaySound();
                LuckItems[ShipSlot].IsChosen = true;
                Refresh();
            }
        );
    }

    public void ClickFuse()
    {
        if (OpenScreens.IsFusingStones)
            return;
        SoundManager.PlayClick();
        if (StoneStock.GetCount(SelectedKind) < StoneFusion.StonesPerFusion)
        {
            ToastManager.Instance.Show(Localize(LocalizationKey.txt_not_enough_fusion));
            return;
        }
        // Fuse has saved the new stone when it returns, so the result does not depend on the
        // animation. If it returns 0, no animation starts and the choices stay as they are.
        int newKind = StoneFusion.Fuse(
            SelectedKind,
            withShip: LuckItems[ShipSlot].IsChosen,
            withTicket: LuckItems[TicketSlot].IsChosen,
            withPiece: LuckItems[PieceSlot].IsChosen
        );
        if (newKind != 0)
            StartRoutine(PlayFusion(newKind));
    }

    /// <summary>Plays the fusion. The new stone has already been granted.</summary>
    IEnumerator PlayFusion(int newKind)
    {
        OpenScreens.IsFusingStones = true;
        FuseButton.Interactable = false;
        // Remembered because the tweens move the stones away. The average of these places is the
        // point where they meet.
        Vector2[] places = [.. SourceStoneImages.Select(static stone => stone.Transform.LocalPosition)];
        Vector2 middle = places.Aggregate(Vector2.Add) / places.Length;
        foreach (Image stone in SourceStoneImages)
        {
            stone.Transform.TweenLocalPosition(middle, MeltSeconds).Ease(Ease.InBack).RunWhilePaused();
            // 720 degrees are two full turns. As this is the same direction as 0, the shortest way
            // would lose them.
            stone.Transform.TweenLocalRotation(720, MeltSeconds, shortest: false).Ease(Ease.InQuad).RunWhilePaused();
        }
        FusionLight.TweenAlpha(1, MeltSeconds).Ease(Ease.InCubic).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Ship10Transform);
        // The tweens also run while the game is paused, so this wait must use real time, too.
        // Otherwise the stones would not be put back when they have met.
        yield return Wait.RealSeconds(MeltSeconds);
        for (int i = 0; i < places.Length; i++)
        {
            SourceStoneImages[i].Transform.LocalPosition = places[i];
            SourceStoneImages[i].Transform.LocalRotation = 0;
        }
        FusionLight.TweenAlpha(0, 0.5f).RunWhilePaused();
        FuseButton.Interactable = true;
        OpenScreens.IsFusingStones = false;
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward);
        // This only shows the stone. Adding it to the stock here would grant it twice.
        RewardPopup.Instance.Show(new RewardList().AddGranted(StoneStock.GetReward(newKind), 1));
        // Selecting the same kind again removes the used luck items and redraws the reduced
        // stocks.
        SelectKind(SelectedKind);
        HangarScreen.Instance?.Refresh();
    }

    public void ClickClose()
    {
        if (OpenScreens.IsFusingStones)
            return;
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>An item that can be added to the fusion for luck.</summary>
public class FusionLuckItem : Component
{
    public Button Button = null!;
    public Image Frame = null!;
    public Image Picture = null!;
    public Text StockText = null!;

    /// <summary>
    /// Setting this does not redraw the item. Show must be called afterwards, as it derives the
    /// frame and the grey tone from it.
    /// </summary>
    public bool IsChosen { get; set; }

    public void Show(Sprite sprite, string stock)
    {
        Picture.Sprite = sprite;
        Picture.Effects.Grey = IsChosen ? 0 : 0.8f;
        Frame.Sprite = Sprite.Load(IsChosen ? "ui/panel-card-selected" : "ui/panel-inset");
        // A new subject makes the button ignore the second half of a double click, which would remove the item again.
        Button.Subject = IsChosen ? "take out" : "";
        StockText.Value = stock;
    }
}
