/*
 * Turns a request for a chest into a RewardList and hands it to the opening animation. Owned
 * chests come through Open and video chests through Watch; both meet in Reveal, which starts no
 * second animation over a running one.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The chest page: a row for each kind, their odds, and the opening animation.</summary>
public sealed class UIChestController : Component
{
    public List<ChestRow> rows = [];
    public ChestReveal reveal = null!;
    public ChestPages pages = null!;

    public bool IsRevealing => reveal.GameObject.ActiveSelf || pages.GameObject.ActiveSelf;

    protected override void OnEnable()
    {
        // Row and kind are paired by index, so the rows must stand in the order of Chests.Kinds.
        for (int i = 0; i < rows.Count; i++)
            rows[i].Bind(Chests.Kinds[i], this);
    }

    public void CloseReveal()
    {
        if (pages.GameObject.ActiveSelf)
            pages.Close();
        else
            reveal.Close();
    }

    public void Open(TypeChest kind, ChestRow row)
    {
        // Checked before OpenOwned runs, because Reveal would drop the items of a chest opened
        // during an animation.
        if (!reveal.GameObject.ActiveSelf)
            Reveal(kind, row, Chests.OpenOwned(kind));
    }

    public void Watch(TypeChest kind, ChestRow row)
    {
        ItemManager.CountClickVideoReward();
        if (Chests.TimeUntilVideo(kind) <= TimeSpan.Zero && FreeGifts.AreOpen())
            FreeGifts.Give(OpenAfterVideo(kind, row), PlacementName.ChestVideo);
    }

    /// <summary>If the player has left the page meanwhile, shows the items in a plain list.</summary>
    IEnumerator OpenAfterVideo(TypeChest kind, ChestRow row)
    {
        // The chest is opened before the page is checked, so both branches have the items to show.
        RewardList items = Chests.OpenForVideo(kind);
        if (this.IsAlive() && GameObject.Active)
            Reveal(kind, row, items);
        else
            UIRewardAll.instance.Show(items);
        yield break;
    }

    void Reveal(TypeChest kind, ChestRow row, RewardList? items)
    {
        if (items == null || reveal.GameObject.ActiveSelf)
            return;
        if (ItemManager.isHome)
            HomeController.Instance.isOpenChest = true;
        reveal.Show(kind, row.imgChest.Transform.Position, items);
    }
}
