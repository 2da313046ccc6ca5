namespace Vantorix.Game;

// Icons and pickups that expert items show in the battle.
public partial class GameManager
{
    static ExpertItemIcon? expertIcon;

    /// <summary>
    /// Shows at the position which item has just taken effect. There is only one icon; a new one replaces it.
    /// </summary>
    public void PlayEIPopUpEffect(Vector2 pos, ExpertItemId id, float scale, Sprite? icon)
    {
        if (!expertIcon.IsAlive())
            expertIcon = Templates.Create("FxEIPopUp").Get<ExpertItemIcon>();
        GetExpertItemSlot(id)?.Flash();
        expertIcon?.Show(pos, icon ?? MGExpertItemManager.InfoOf(id)?.icon, scale);
    }

    /// <summary>Drops a random ship that the player owns.</summary>
    public static void DropShipBonus(Vector2 pos) =>
        Pools
            .Spawn<BonusController>("Bonus", pos)
            .SetType(Rng.Pick(BonusController.GetUnlockedShipIndexes(Instance.isPvP)));
}

/// <summary>An icon that pops up, hovers for a moment and fades.</summary>
public sealed class ExpertItemIcon : Component
{
    const float RiseDistance = 0.7f;
    const float HoverSeconds = 0.9f;

    public SpriteRenderer icon = null!;
    public SpriteRenderer ring = null!;

    public void Show(Vector2 position, Sprite? sprite, float size)
    {
        Tweens.KillAll(GameObject);
        GameObject.SetActive(true);
        icon.Sprite = sprite;
        icon.Color = ring.Color = Color.White;
        Transform.Position = position;
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(size, 0.25f).Ease(Ease.OutBack);
        Transform.TweenY(position.Y + RiseDistance, HoverSeconds + 0.4f).Ease(Ease.OutCubic);
        Tween.Value(1, 0, 0.4f, Fade, this).Delay(HoverSeconds).OnComplete(() => GameObject.SetActive(false));
    }

    void Fade(float alpha) => icon.Color = ring.Color = Color.White.WithAlpha(alpha);
}
