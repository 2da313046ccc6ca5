/*
 * Draws one matrix item as a framed icon with its progress. Show sets every part that depends on
 * the item, so a view can be reused for another one; the selection mark is left to Highlight and
 * its caller.
 */
namespace Vantorix.Game;

/// <summary>Shows an item of the matrix: in a slot of the board, in a list or in an offer.</summary>
public sealed class MatrixSlotView : Component
{
    public Button Button = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Text CountText = null!;
    public GameObject SelectionMark = null!;
    public GameObject OwnedMark = null!;
    public GameObject PieceMark = null!;

    static readonly Dictionary<MatrixRank, string> FrameSprites = new()
    {
        [MatrixRank.C] = "common",
        [MatrixRank.B] = "rare",
        [MatrixRank.A] = "epic",
        [MatrixRank.S] = "legend",
        [MatrixRank.ExpertItem] = "mythic",
    };

    /// <summary>Shows the item, or a random stone if it is null.</summary>
    public void Show(MatrixRank rank, MatrixItem? item)
    {
        bool isInPieces = item is { IsInPieces: true };
        // An item granted whole never counts as done and keeps its "x1".
        bool isDone = isInPieces && item!.IsFullyUnlocked;
        Frame.Sprite = Sprite.Load("ui/frame-" + FrameSprites[item == null ? MatrixRank.C : rank]);
        Icon.Sprite = item == null ? Sprite.Load("icons/random-stone") : Rewards.FindIcon(item.Reward);
        // An expert item of the first rarity with 3 pieces shows "3/5", as the next rarity needs
        // 5.
        if (isDone)
            CountText.Value = "";
        else
            CountText.Value = isInPieces ? $"{item!.CollectedPieces}/{item.PiecesForNextUnlock}" : "x1";
        PieceMark.SetActive(isInPieces && !isDone);
        OwnedMark.SetActive(isDone);
        Icon.Color = Color.White.WithAlpha(isDone ? 0.45f : 1);
    }

    public void Highlight()
    {
        SelectionMark.SetActive(true);
        // The light may return while an earlier bounce is running, so the scale starts from normal
        // again.
        Transform.LocalScale = Vector2.One;
        Transform.BounceScale(new Vector2(0.14f), 0.22f, 1).RunWhilePaused();
    }

    public void Bounce() => Transform.BounceScale(new Vector2(0.25f), 0.4f, 2).RunWhilePaused();
}
