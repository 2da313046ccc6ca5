/*
 * Takes its sprite from WeeklyHunt as it jumps, and when collected is counted there before the
 * progress view, if there is one, shows the added item.
 */
namespace Vantorix.Game;

/// <summary>An item to collect for the weekly quest.</summary>
public sealed class QuestItemDrop : RewardDrop
{
    public SpriteRenderer Picture = null!;

    protected override void Jump()
    {
        Picture.Sprite = WeeklyHunt.ItemSprite;
        Body.ApplyImpulse(JumpSpeed * new Vector2(PickJumpX(), 0.7f));
    }

    protected override void OnCollected()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        WeeklyHunt.CountCollectedItem();
        HuntProgressView.Instance?.ShowAddedItem();
    }
}
