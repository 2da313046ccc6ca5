namespace Vantorix.Game;

// Icons and pickups that expert items show in the battle.
public partial class BattleManager
{
    static ExpertItemIcon? expertItemIcon;

    /// <summary>
    /// Shows at the position which item has just taken effect. There is only one icon; a new one replaces it.
    /// </summary>
    /// <param name="icon">An icon other than the item's own.</param>
    public void ShowExpertItemIcon(Vector2 position, ExpertItemId id, float scale, Sprite? icon = null)
    {
        if (!expertItemIcon.Exists())
            expertItemIcon = Templates.Create("Battle/ItemEffect").Get<ExpertItemIcon>();
        FindExpertItemSlot(id)?.Flash();
        expertItemIcon?.Show(position, icon ?? ExpertItemCatalog.InfoOf(id)?.Icon, scale);
    }

    /// <summary>Drops a random ship that the player owns.</summary>
    public static void DropRandomOwnedShip(Vector2 position) =>
        Pools
            .Spawn<Pickup>("Bonus", position)
            .SetType(GameRandom.Pick(Pickup.GetUnlockedShipIndexes(Instance.Mode.IsMatch)));
}

/// <summary>An icon that pops up, hovers for a moment and fades.</summary>
public sealed class ExpertItemIcon : Component
{
    const float RiseDistance = 0.7f;
    const float HoverSeconds = 0.9f;

    public SpriteRenderer Icon = null!;
    public SpriteRenderer Ring = null!;

    public void Show(Vector2 position, Sprite? sprite, float size)
    {
        Tweens.StopAll(GameObject);
        GameObject.SetActive(true);
        Icon.Sprite = sprite;
        Icon.Color = Ring.Color = Color.White;
        Transform.Position = position;
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(size, 0.25f).Ease(Ease.OutBack);
        Transform.TweenY(position.Y + RiseDistance, HoverSeconds + 0.4f).Ease(Ease.OutCubic);
        Tween.Value(1, 0, 0.4f, SetAlpha, this).Delay(HoverSeconds).OnComplete(() => GameObject.SetActive(false));
    }

    void SetAlpha(float alpha) => Icon.Color = Ring.Color = Color.White.WithAlpha(alpha);
}
