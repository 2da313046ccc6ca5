using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// What a bullet looks like: its sprite, its size, and a glow that shows special effects or bonuses. Also the shape
/// with which it hits.
/// </summary>
public partial class PlayerBullet
{
    public BoxCollider? HitBox;

    /// <summary>Position and size of the area that hits, relative to the bullet.</summary>
    public Bounds HitShape;
    public bool CanGlow = true;

    /// <summary>Whether the bullet takes on the ship's heat or cold until it despawns.</summary>
    public bool CanTakeShipTemperature = true;

    /// <summary>The scale of the template. Weapons multiply it by their own.</summary>
    public Vector2 BaseScale = Vector2.One;

    const float GlowStrength = 0.45f;

    SpriteRenderer? sprite;
    SpriteRenderer? glow;
    bool isFiredInSuperMode;

    public void SetSprite(Sprite? newSprite)
    {
        if (sprite != null)
            sprite.Sprite = newSprite;
    }

    /// <summary>Sets the hit shape, such as <see cref="BulletHitShape.Bolt"/>. Ignores unknown numbers.</summary>
    public void SetHitShape(int index)
    {
        Bounds[] shapes = PlayerBulletLooks.Instance.HitShapes;
        if (index >= shapes.Length)
            return;
        HitShape = shapes[index];
        if (HitBox == null)
            return;
        HitBox.Offset = HitShape.Center;
        HitBox.Size = HitShape.Size;
        HitBox.Enabled = true;
    }

    public void SetAlphaAndScale(float alpha, float scale)
    {
        if (sprite == null)
            return;
        if (sprite.Color.A != alpha)
        {
            Tweens.StopAll(sprite);
            sprite.Color = sprite.Color.WithAlpha(alpha);
        }
        Vector2 targetScale = BaseScale * scale;
        if (sprite.Transform.LocalScale != targetScale)
        {
            Tweens.StopAll(sprite);
            sprite.Transform.LocalScale = targetScale;
        }
    }

    /// <summary>
    /// Super mode fills the screen with bullets. They fade in the upper half, so that the enemies remain visible.
    /// </summary>
    void FadeInSuperMode()
    {
        const float FadeStartY = -1;
        const float FadeEndY = 2.5f;
        const float MinAlpha = 0.6f;
        float fade = Math.Clamp((Transform.Position.Y - FadeStartY) / (FadeEndY - FadeStartY), 0, 1);
        float alpha = 1 - (1 - MinAlpha) * fade;
        if (sprite != null && sprite.Color.A > alpha)
            sprite.Color = sprite.Color.WithAlpha(alpha);
    }

    public void AnimateAlphaAndScale(float duration, float fromAlpha, float toAlpha, float fromScale, float toScale)
    {
        SetAlphaAndScale(fromAlpha, fromScale);
        if (sprite == null)
            return;
        sprite.TweenAlpha(toAlpha, duration);
        sprite.Transform.TweenScale(toScale, duration);
    }

    /// <summary>Adds a glow in this colour, or recolours the one that is there.</summary>
    public void AttachGlow(Color color)
    {
        if (!CanGlow || IsInvisible || sprite == null)
            return;
        glow ??= MakeGlow();
        glow.Color = color.WithAlpha(color.A * GlowStrength);
        glow.GameObject.SetActive(true);
    }

    SpriteRenderer MakeGlow()
    {
        GameObject glowObject = new("Glow", active: false, parent: sprite!.Transform);
        SpriteRenderer renderer = glowObject.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.Load("effects/glow");
        renderer.Additive = true;
        renderer.SortingLayer = sprite.SortingLayer;
        renderer.Order = sprite.Order - 1;
        glowObject.Transform.LocalScale = new Vector2(0.55f, 0.9f);
        return renderer;
    }

    void HideGlow() => glow?.GameObject.SetActive(false);

    /// <summary>Adds an effect that follows the bullet.</summary>
    public void AttachEffect(string template) =>
        Pools.Spawn<FollowingEffect>(template, Transform.Position).Target = Transform;

    /// <summary>While an elemental shield is active, bullets carry the ship's heat or cold. Heat adds damage.</summary>
    public void ApplyShipTemperature(ref float damage)
    {
        GlowForDamageBonuses();
        if (!CanTakeShipTemperature || !PlayerShip.HasInstance || !ElementalShieldEffect.IsShieldOn)
            return;
        TemperatureState = PlayerShip.Instance.Temperature.State;
        if (TemperatureState == TemperatureState.Burned)
        {
            damage *= ElementRules.BurningShotDamageFactor;
            AttachGlow(PlayerBulletLooks.Instance.BurnedGlow);
        }
        else if (TemperatureState == TemperatureState.Chilled)
        {
            AttachGlow(PlayerBulletLooks.Instance.ChilledGlow);
        }
    }

    /// <summary>
    /// Adds a glow if the player has damage bonuses. A bonus that grows with each wave makes it brighter.
    /// </summary>
    public void GlowForDamageBonuses()
    {
        BattleManager battle = BattleManager.Instance;
        Color color = PlayerBulletLooks.Instance.BurnedGlow;
        if (battle.DamageBonus.Total > 0 || (battle.HomingDamageBonus.Total > 0 && DamageType == DamageType.Homing))
            AttachGlow(color);
        else if (battle.DamageBonusPerWave.Total > 0)
            AttachGlow(color.WithAlpha(Math.Clamp((LevelManager.GetWaveIndex() + 1) * 0.1f, 0, 1)));
    }

    /// <summary>Makes enemies explode if the bullet kills them.</summary>
    public void AddToxicBlast()
    {
        AttachGlow(PlayerBulletLooks.Instance.ToxicGlow);
        HasToxicBlast = true;
    }

    public void GlowForEvolveStage1() => AttachGlow(PlayerBulletLooks.Instance.EvolveStage1Glow);

    public void GlowForEvolveStage2() => AttachGlow(PlayerBulletLooks.Instance.EvolveStage2Glow);
}
