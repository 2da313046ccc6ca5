using System.Numerics;

namespace Vantorix.Game;

/// <summary>The glow around a bullet of the player, which shows special effects or damage bonuses.</summary>
public sealed class BulletGlow(PlayerBullet bullet)
{
    const float Strength = 0.45f;

    SpriteRenderer? glow;

    /// <summary>Adds a glow in this colour, or recolours the one that is there.</summary>
    public void Show(Color color)
    {
        if (!bullet.CanGlow || bullet.IsInvisible || bullet.Picture is not { } sprite)
            return;
        glow ??= Create(sprite);
        glow.Color = color.WithAlpha(color.A * Strength);
        glow.GameObject.SetActive(true);
    }

    static SpriteRenderer Create(SpriteRenderer sprite)
    {
        GameObject glowObject = new("Glow", active: false, parent: sprite.Transform);
        SpriteRenderer renderer = glowObject.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.Load("effects/glow");
        renderer.Additive = true;
        renderer.SortingLayer = sprite.SortingLayer;
        renderer.Order = sprite.Order - 1;
        glowObject.Transform.LocalScale = new Vector2(0.55f, 0.9f);
        return renderer;
    }

    internal void Hide() => glow?.GameObject.SetActive(false);

    /// <summary>
    /// Adds a glow if the player has damage bonuses. A bonus that grows with each wave makes it brighter.
    /// </summary>
    internal void ShowForDamageBonuses()
    {
        BattleManager battle = BattleManager.Instance;
        Color color = PlayerBulletLooks.Instance.BurnedGlow;
        if (
            battle.Stats.DamageBonus.Total > 0
            || (battle.Stats.HomingDamageBonus.Total > 0 && bullet.DamageType == DamageType.Homing)
        )
            Show(color);
        else if (battle.Stats.DamageBonusPerWave.Total > 0)
            Show(color.WithAlpha(Math.Clamp(LevelManager.CurrentOrNextWave * 0.1f, 0, 1)));
    }
}
