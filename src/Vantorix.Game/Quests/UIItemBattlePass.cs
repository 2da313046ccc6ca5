/*
 * Draws one level's free and paid reward from BattlePassManager and passes presses to the
 * callbacks it is given. It keeps no state of its own, so the owner must call Show again after a
 * claim, a skip or a purchase.
 */
namespace Vantorix.Game;

/// <summary>The row of one level of the battle pass.</summary>
public sealed class UIItemBattlePass : Component
{
    public StageCell itemFree = null!;
    public StageCell itemPaid = null!;
    public Text txtLevel = null!;
    public Text txtCrystal = null!;
    public Image imgFrameLv = null!;
    public GameObject progress = null!;
    public GameObject skipCrystal = null!;
    public Button btnSkip = null!;

    public void Show(int index, Action<int, bool> claim, Action skip)
    {
        int level = BattlePassManager.GetBattlePassLevel();
        PassLevel content = BattlePassManager.Levels[index];
        txtLevel.Value = $"{index + 1}";
        // Index is zero-based and level counts the levels reached: at level 5, the rows labelled 1
        // to 5 are gold.
        imgFrameLv.Sprite = Sprite.Load(index < level ? "ui/button-round-gold" : "ui/button-round-grey");
        progress.SetActive(index < level);
        itemFree.Show(content.free, StateOf(index, false), () => claim(index, false));
        itemPaid.Show(content.paid, StateOf(index, true), () => claim(index, true));
        // The row in progress alone offers the skip: index 5 at level 5. Once all levels are
        // reached, no index matches.
        skipCrystal.SetActive(index == level);
        PlainPrice.Show(txtCrystal, TypeRewardAll.CRYSTAL, BattlePassManager.CostOfSkip);
        btnSkip.OnClick.Set(skip);
    }

    /// <summary>
    /// The order matters: Locked is left for paid rewards that are neither claimed nor claimable
    /// while the pass is missing.
    /// </summary>
    static TaskState StateOf(int index, bool isPaid) =>
        BattlePassManager.IsClaimed(index, isPaid) ? TaskState.Done
        : BattlePassManager.CanClaim(index, isPaid) ? TaskState.Reached
        : isPaid && BattlePassManager.GetBattlePassBought() == 0 ? TaskState.Locked
        : TaskState.Open;
}
