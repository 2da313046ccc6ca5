namespace Vantorix.Game;

// What an expert item shows and sends into the field.
public partial class GameManager
{
    static ExpertSign? sign;

    /// <summary>Tells over the place which item has just helped. A new one takes the last one's place.</summary>
    public void PlayEIPopUpEffect(Vector2 pos, ExpertItemId id, float scale, Sprite? icon)
    {
        if (!sign.IsAlive())
            sign = Templates.Create("FxEIPopUp").Get<ExpertSign>();
        GetExpertItemSlot(id)?.Flash();
        sign?.Show(pos, icon ?? MGExpertItemManager.InfoOf(id)?.icon, scale);
    }

    /// <summary>A random one of the player's ships.</summary>
    public static void DropShipBonus(Vector2 pos) =>
        Pools.Spawn<BonusController>("Bonus", pos).SetType(Rng.Pick(BonusController.GetUnlockedShipIndexes(Instance.isPvP)));
}

/// <summary>An icon that springs up, hangs for a moment and fades.</summary>
public sealed class ExpertSign : Component
{
    const float Rise = 0.7f, Hangs = 0.9f;

    public SpriteRenderer icon = null!, ring = null!;

    public void Show(Vector2 at, Sprite? picture, float size)
    {
        Tweens.KillAll(GameObject);
        GameObject.SetActive(true);
        icon.Sprite = picture;
        icon.Color = ring.Color = Color.White;
        Transform.Position = at;
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(size, 0.25f).Ease(Ease.OutBack);
        Transform.TweenY(at.Y + Rise, Hangs + 0.4f).Ease(Ease.OutCubic);
        Tween.Value(1, 0, 0.4f, Fade, this).Delay(Hangs).OnComplete(() => GameObject.SetActive(false));
    }

    void Fade(float alpha) => icon.Color = ring.Color = Color.White.WithAlpha(alpha);
}
