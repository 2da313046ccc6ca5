namespace Vantorix.Game;

/// <summary>Shows the reward for a complete kind of stones: pieces of items.</summary>
public sealed class StoneRewardView : Component
{
    public Image PiecesImage = null!;
    public Text AmountText = null!;

    internal void Show(PackItem reward, bool isOpen)
    {
        PiecesImage.GameObject.SetActive(isOpen);
        PiecesImage.Sprite = reward.Icon;
        AmountText.Value = reward.Amount > 1 ? $"x{reward.Amount}" : "";
    }
}

/// <summary>
/// Shows the stone event: ten kinds of stones to collect, each with a reward, and the offers that they unlock.
/// </summary>
public sealed class StoneEventPopup : MiniEventPopup<StoneEventPopup>
{
    public StageCell[] StoneCells = [];

    protected override MiniEvent Kind => MiniEvent.Stones;
    private protected override MiniEventShop Shop => MiniEventShop.Stones;

    protected override void ShowOffers()
    {
        GatheredText.Value = $"{StoneEvent.CompleteKindCount}/{StoneEvent.KindCount}";
        for (int i = 0; i < StoneCells.Length; i++)
            ShowStone(StoneCells[i], i + 1);
        Offers.ShowOffers([.. StoneEvent.Offers.Select(CreateEntry)]);
    }

    OfferEntry CreateEntry(StoneEventOffer offer) =>
        new(
            offer.Prize,
            [new Prize(RewardType.Crystal, offer.Crystals)],
            () => MiniEvents.SellIfRunning(Kind, this, () => Buy(offer))
        )
        {
            PurchaseCount = offer.Count,
            IsOwned = offer.IsUsedUp,
            LockText = offer.IsOpen ? "" : $"{offer.CompleteKindCount}/{offer.RequiredKindCount}",
            SmallIconSprite = offer.SmallIconSprite,
            ExplainPrize = offer.IsUpgrade ? () => ExplainUpgrade(offer) : null,
        };

    static void ExplainUpgrade(StoneEventOffer offer) =>
        ItemInfoPopup.Show(ItemInfo.Of(offer.Prize.Id) with { Description = offer.EffectText }, offer.Prize.Icon);

    /// <summary>
    /// Buys an offer. After an upgrade, a popup explains it. The popup covers the price, so that a second tap does not
    /// buy another one.
    /// </summary>
    void Buy(StoneEventOffer offer)
    {
        RewardList? rewards = StoneEvent.Buy(offer);
        if (rewards == null || !offer.IsUpgrade)
        {
            ShowRewards(rewards);
            return;
        }
        SaveData.Save();
        Purchase.PlaySound();
        ExplainUpgrade(offer);
        Refresh();
    }

    void ShowStone(StageCell cell, int kind)
    {
        TaskState state =
            StoneEvent.IsClaimed(kind) ? TaskState.Claimed
            : StoneEvent.CanClaim(kind) ? TaskState.Claimable
            : TaskState.Open;
        cell.Show(
            new Prize(StoneStock.GetReward(kind), 0),
            state,
            () => ClaimOrExplain(kind),
            $"{StoneEvent.GetGatheredStones(kind)}/{StoneEvent.GetNeededStones(kind)}"
        );
        cell.Get<StoneRewardView>()!.Show(StoneEvent.GetReward(kind), state != TaskState.Claimed);
    }

    void ClaimOrExplain(int kind)
    {
        if (StoneEvent.CanClaim(kind))
            ShowRewards(StoneEvent.Claim(kind));
        else
            ExplainReward(kind, StoneEvent.GetReward(kind));
    }

    /// <summary>Says how many stones of this kind are needed, and what the player gets for them.</summary>
    static void ExplainReward(int kind, PackItem reward)
    {
        // The other pieces are named after the rank of their items, such as "S_PIECES".
        string items =
            reward.Name == "EXPERT_PIECES"
                ? Localize("expert_title")
                : Localize("event_stones_items_of_rank", reward.Name.Replace("_PIECES", ""));
        ItemInfoPopup.Show(
            new(
                ItemInfo.Of(StoneStock.GetReward(kind)).Name,
                $"{StoneEvent.GetGatheredStones(kind)}/{StoneEvent.GetNeededStones(kind)}",
                Localize("event_stones_pay", StoneEvent.GetNeededStones(kind), reward.Amount, items)
            ),
            reward.Icon
        );
    }

    public void ClickOpenChests() => GoTo(GachaPopup.Page.Chest);

    public void ClickOpenMatrix() => GoTo(GachaPopup.Page.Matrix);

    /// <summary>Opens a screen where the player can get stones, and returns here afterwards.</summary>
    void GoTo(GachaPopup.Page page)
    {
        SoundManager.PlayClick();
        HideUntilReturn(() => GachaPopup.Show(page), ShowAgain);
    }

    void ShowAgain()
    {
        if (MiniEvents.FindRunning(Kind) != null)
            Instance.Show();
    }
}
