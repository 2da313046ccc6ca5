/*
 * Draws the stone event screen and handles its taps, while StoneEvent holds the progress, the
 * claims and the offers. ShowOffers fills one cell per kind of stone and then the offer list.
 * Tapping a cell claims its reward or explains it, and tapping an offer buys it if the event is
 * still running. Two further buttons lead to screens that give stones, and the popup comes back
 * from them only during the event.
 */
namespace Vantorix.Game;

/// <summary>Shows the reward for a kind of stones next to it.</summary>
public sealed class StoneRewardView : Component
{
    public Image pieces = null!;
    public Text times = null!;

    /// <summary>
    /// Hides the picture of the pieces once the reward is claimed. A single piece gets no amount
    /// text, while 3 pieces show "x3".
    /// </summary>
    internal void Show(PackItem reward, bool isOpen)
    {
        pieces.GameObject.SetActive(isOpen);
        pieces.Sprite = reward.Icon;
        times.Value = reward.Amount > 1 ? $"x{reward.Amount}" : "";
    }
}

public sealed class UIEventStone : MiniEventPopup<UIEventStone>
{
    public StageCell[] stones = [];

    protected override MiniEvent Kind => MiniEvent.INFINITY_STONE;
    private protected override EventShop Shop => EventShop.Stones;

    protected override void ShowOffers()
    {
        txtGathered.Value = $"{StoneEvent.CompleteKinds}/{StoneEvent.Kinds}";
        // Kinds start at 1 and cells at 0, so the first cell shows kind 1.
        for (int i = 0; i < stones.Length; i++)
            ShowStone(stones[i], i + 1);
        offers.Fill([
            .. StoneEvent.Offers.Select(offer => new OfferEntry(
                offer.Prize(),
                [new Prize(TypeRewardAll.CRYSTAL, offer.Crystals)],
                () => MiniEvents.SellIfRunning(Kind, this, () => Buy(offer))
            )
            {
                Count = offer.Count,
                IsOwned = offer.IsUsedUp,
                LockText = offer.IsOpen ? "" : $"{offer.Complete}/{offer.RequiredKinds}",
                Mark = offer.Mark,
                Explain = offer.EffectText == "" ? null : () => Explain(offer),
            }),
        ]);
    }

    /// <summary>
    /// The with expression changes only a copy, so the item's own description stays as it is.
    /// </summary>
    static void Explain(StoneEvent.Offer offer) =>
        UIItemInfo.Show(ItemInfo.Of(offer.Prize().Id) with { About = offer.EffectText }, offer.Prize().Icon);

    /// <summary>
    /// Buys an offer. An upgrade is not shown as a reward, but explained in a popup that covers the price, so that a
    /// second tap does not buy another one.
    /// </summary>
    void Buy(StoneEvent.Offer offer)
    {
        RewardList? rewards = StoneEvent.Buy(offer);
        // An empty effect text marks an offer that is not an upgrade. A null result, when nothing
        // was bought, takes this path too.
        if (rewards == null || offer.EffectText == "")
        {
            ShowRewards(rewards);
            return;
        }
        MGEncryptedData.Save(false);
        Purchase.PlaySound();
        Explain(offer);
        Refresh();
    }

    void ShowStone(StageCell cell, int kind)
    {
        // Claimed is checked first, and a kind that is neither claimed nor claimable counts as
        // open.
        TaskState state =
            StoneEvent.IsClaimed(kind) ? TaskState.Done
            : StoneEvent.CanClaim(kind) ? TaskState.Reached
            : TaskState.Open;
        cell.Show(
            new Prize(StoneOf(kind), 0),
            state,
            () => Press(kind),
            $"{StoneEvent.Gathered(kind)}/{StoneEvent.TargetOf(kind)}"
        );
        cell.Get<StoneRewardView>()!.Show(StoneEvent.RewardOf(kind), state != TaskState.Done);
    }

    /// <summary>
    /// Relies on the stone members of the enum being consecutive and in order: kind 1 gives
    /// EVOLVE_STONE_1 itself, and kind 3 the member two places after it.
    /// </summary>
    static TypeRewardAll StoneOf(int kind) => TypeRewardAll.EVOLVE_STONE_1 + kind - 1;

    void Press(int kind)
    {
        // Checked at the tap rather than taken from the state drawn earlier, which may be out of
        // date.
        if (StoneEvent.CanClaim(kind))
            ShowRewards(StoneEvent.Claim(kind));
        else
            Explain(kind, StoneEvent.RewardOf(kind));
    }

    static void Explain(int kind, PackItem reward)
    {
        // The first letter is the rank, so "S_PIECES" gives "S". "EXPERT_PIECES" has no rank and
        // would wrongly give "E", hence its own text.
        string items =
            reward.Name == "EXPERT_PIECES" ? Localize("expert_title") : Localize("items_of_rank", reward.Name[..1]);
        UIItemInfo.Show(
            new(
                ItemInfo.Of(StoneOf(kind)).Name,
                $"{StoneEvent.Gathered(kind)}/{StoneEvent.TargetOf(kind)}",
                Localize("stones_pay", StoneEvent.TargetOf(kind), reward.Amount, items)
            ),
            reward.Icon
        );
    }

    public void ClickGoChest() => GoTo(SpinController.Type.Chest);

    public void ClickStack() => GoTo(SpinController.Type.Matrix);

    /// <summary>Opens a screen where the player can get stones, and returns here afterwards.</summary>
    void GoTo(SpinController.Type place)
    {
        SoundManager.PlayClick();
        HideUntilReturn(
            () => SpinController.Show(place),
            () =>
            {
                // The event can end while the other screen is open; the popup then stays closed.
                if (MiniEvents.Find(Kind) != null)
                    Instance.Show();
            }
        );
    }
}
