namespace Vantorix.Game;

public sealed class UIEventStone : MiniEventPopup<UIEventStone>
{
    public StageCell[] stones = [];

    protected override MiniEvent Kind => MiniEvent.INFINITY_STONE;
    private protected override EventShop Shop => EventShop.Stones;

    protected override void ShowOffers()
    {
        txtGathered.Value = $"{StoneEvent.CompleteKinds}/{StoneEvent.Kinds}";
        for (int i = 0; i < stones.Length; i++)
            ShowStone(stones[i], i + 1);
        offers.Fill([.. StoneEvent.Offers.Select(offer => new OfferEntry(offer.Prize(), [new Prize(TypeRewardAll.CRYSTAL, offer.Crystals)], () => Paid(StoneEvent.Buy(offer)))
        {
            Count = offer.Count,
            IsOwned = offer.IsUsedUp,
            Lock = offer.IsOpen ? "" : $"{offer.Complete}/{offer.Needs}",
            Mark = offer.Mark,
        })]);
    }

    void ShowStone(StageCell cell, int kind)
    {
        TaskState state = StoneEvent.IsClaimed(kind) ? TaskState.Done : StoneEvent.CanClaim(kind) ? TaskState.Reached : TaskState.Open;
        cell.Show(new Prize(TypeRewardAll.EVOLVE_STONE_1 + kind - 1, 0), state, () => Press(kind), $"{StoneEvent.Gathered(kind)}/{StoneEvent.TargetOf(kind)}");
    }

    void Press(int kind)
    {
        if (StoneEvent.CanClaim(kind))
            Paid(StoneEvent.Claim(kind));
        else
            ToastManager.instance.Show(Say("stones_ask", StoneEvent.TargetOf(kind)));
    }

    public void ClickGoChest() => GoTo(SpinController.Type.Chest);

    public void ClickStack() => GoTo(SpinController.Type.Matrix);

    /// <summary>Where stones come from.</summary>
    void GoTo(SpinController.Type place)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(() => SpinController.Show(place));
    }
}
