/*
 * Gives each row its kind of chest and carries out the openings that the rows ask for. Chests
 * draws and grants the contents first, then Reveal plays the animation with the finished list. The
 * odds view and the animation lie over the page as overlays.
 */
namespace Vantorix.Game;

/// <summary>The chest page: a row for each kind, their odds, and the opening animation.</summary>
public sealed class ChestPage : Component
{
    public List<ChestRow> Rows = [];
    public ChestReveal OpeningAnimation = null!;
    public ChestOddsView OddsView = null!;

    public bool IsOverlayOpen => OpeningAnimation.GameObject.IsActiveSelf || OddsView.GameObject.IsActiveSelf;

    protected override void OnEnable()
    {
        // Pairs rows with kinds by index, so there must not be more rows than kinds.
        for (int i = 0; i < Rows.Count; i++)
            Rows[i].ShowKind(Chests.Kinds[i], this);
    }

    public void CloseOverlay()
    {
        if (OddsView.GameObject.IsActiveSelf)
            OddsView.Close();
        else
            OpeningAnimation.Close();
    }

    public void OpenOwnedChest(ChestType kind, ChestRow row)
    {
        // Must come before OpenOwned, which already uses up the chest and grants its contents
        // while the arguments are evaluated.
        if (!OpeningAnimation.GameObject.IsActiveSelf)
            Reveal(kind, row, Chests.OpenOwned(kind));
    }

    public void OpenFreeChest(ChestType kind, ChestRow row)
    {
        FreeRewardCounters.CountClick();
        if (Chests.GetTimeUntilFreeChest(kind) <= TimeSpan.Zero && FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(() => Reveal(kind, row, Chests.OpenFree(kind)), FreeRewardPlace.ChestVideo);
    }

    void Reveal(ChestType kind, ChestRow row, RewardList? rewards)
    {
        if (rewards == null || OpeningAnimation.GameObject.IsActiveSelf)
            return;
        if (OpenScreens.IsHomeOpen)
            HomeScreen.Instance.IsChestOpening = true;
        OpeningAnimation.Show(kind, row.ChestImage.Transform.Position, rewards);
    }
}
