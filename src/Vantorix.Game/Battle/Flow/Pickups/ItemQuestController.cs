/*
 * Adds to the weekly quest once the item reaches the ship, then updates the progress display if
 * one exists.
 */
namespace Vantorix.Game;

/// <summary>An item to collect for the weekly quest.</summary>
public sealed class ItemQuestController : DropItem
{
    public SpriteRenderer sprQuest = null!;

    protected override void Jump()
    {
        // Set here because OnEnable calls Jump, so each reuse picks up the current picture.
        sprQuest.Sprite = WeeklyQuestManager.ItemPicture;
        body.Push(speed * new Vector2(RandomJumpX(), 0.7f));
    }

    protected override void OnCollected()
    {
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
        WeeklyQuestManager.Collect();
        UIQuestProgress.instance?.Add();
    }
}
