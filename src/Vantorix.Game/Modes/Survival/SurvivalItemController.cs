/*
 * Moves an item down the field and hands it to the current SurvivalRun when the player touches it.
 * SetType must come first, as it fills in the item and its look and adds this object to the run's
 * Offered list. Leaving that list, by falling out or otherwise, ends the chance to take it.
 */
namespace Vantorix.Game;

/// <summary>A gift that falls through the field. When the player takes it, the others of its wave disappear.</summary>
public sealed class SurvivalItemController : Component
{
    const float Bottom = -8;
    const float Speed = 2.2f;

    public SpriteRenderer frame = null!;
    public SpriteRenderer picture = null!;
    public SpriteRenderer light = null!;
    public TextMesh textMesh = null!;

    SurvivalItemInfo item = null!;

    public SurvivalItemInfo Item => item;

    protected override void OnEnable() => GameManager.Instance?.droppingBonuses.Add(this);

    /// <summary>
    /// GameManager may already be gone when a scene closes, hence the null check.
    /// </summary>
    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);

    public void SetType(SurvivalItemInfo item)
    {
        this.item = item;
        GiftLook look = GiftLook.Of(item);
        frame.Sprite = Sprite.Load("pickups/frame", look.Palette);
        light.Color = look.Light;
        look.Show(picture);
        textMesh.Value = look.Words;
        SurvivalRun.Current?.Offered.Add(this);
    }

    protected override void Update()
    {
        Transform.Position -= new Vector2(0, Speed * Time.Delta);
        // Falling from 0 to -8 at 2.2 per second takes about 3.6 seconds.
        if (Transform.Position.Y > Bottom)
            return;
        SurvivalRun.Current?.Offered.Remove(this);
        Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact c)
    {
        // Without a run, or once this is no longer in Offered, a touch has no effect.
        if (c.Tag != "Player" || SurvivalRun.Current is not { } run || !run.Offered.Contains(this))
            return;
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
        Player.Instance.SpawnEffectTakeBonus();
        run.Take(item);
    }

    public void Vanish() => Pools.Despawn(GameObject);
}
