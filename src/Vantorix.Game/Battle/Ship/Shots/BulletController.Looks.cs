/*
 * Controls how a bullet looks and which shape it hits with. The initialisers set the sprite and
 * hit shape, and then pass the damage to AttachElementalBullet, which may raise it and tint the
 * bullet. Every tint goes through AttachGlow to a single glow renderer, so the last colour set for
 * a shot wins. Scale and alpha changes go through SetScaleFade, which OnEnable also calls to undo
 * the previous shot's fading when a pooled bullet is spawned again.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sprite, hit shape and glow of a bullet.</summary>
public partial class BulletController
{
    public BoxCollider? hitBox;

    /// <summary>The hit shape that was set last.</summary>
    public Bounds baseBox;
    public bool canAttachGlow = true;

    /// <summary>Whether the bullet takes on the ship's heat or cold until it despawns.</summary>
    public bool resetTempStateOnDes = true;
    /// <summary>
    /// Wake overwrites this with the bullet's own scale. SetScaleFade multiplies by it, so a scale
    /// of 1 means the size in the template.
    /// </summary>
    public Vector2 oriScale = Vector2.One;

    const float GlowStrength = 0.45f;

    SpriteRenderer? sprite;
    bool isSuper;
    SpriteRenderer? glow;

    public void SetSprite(Sprite? newSprite)
    {
        if (sprite != null)
            sprite.Sprite = newSprite;
    }

    /// <summary>Sets the hit shape, such as <see cref="BulletBox.Bolt"/>. Ignores unknown numbers.</summary>
    public void SetCol(int index)
    {
        Bounds[] boxes = MGBulletConfig.instance.hitBoxes;
        if (index >= boxes.Length)
            return;
        // Stored even when there is no collider to resize. An index past the end has already
        // returned, which leaves the previous shape in place.
        baseBox = boxes[index];
        if (hitBox == null)
            return;
        hitBox.Offset = baseBox.Center;
        hitBox.Size = baseBox.Size;
        hitBox.Enabled = true;
    }

    public void SetScaleFade(float alpha, float scale)
    {
        if (sprite == null)
            return;
        if (sprite.Color.A != alpha)
        {
            // A tween that is still running would overwrite the new value in a later update.
            Tweens.KillAll(sprite);
            sprite.Color = sprite.Color.WithAlpha(alpha);
        }
        Vector2 targetScale = oriScale * scale;
        if (sprite.Transform.LocalScale != targetScale)
        {
            Tweens.KillAll(sprite);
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
        // Fade runs from 0 at the start height to 1 at the end height. At Y = 0.75 it is 1.75 /
        // 3.5 = 0.5, which gives an alpha of 1 - 0.4 * 0.5 = 0.8.
        float fade = Math.Clamp((Transform.Position.Y - FadeStartY) / (FadeEndY - FadeStartY), 0, 1);
        float alpha = 1 - (1 - MinAlpha) * fade;
        // Only ever lowers the alpha, so a sprite that is already fainter stays as it is.
        if (sprite != null && sprite.Color.A > alpha)
            sprite.Color = sprite.Color.WithAlpha(alpha);
    }

    public void PlayScaleFade(float duration, float fromAlpha, float toAlpha, float fromScale, float toScale)
    {
        // Must come before the new tweens start, because it may kill those running on the sprite.
        SetScaleFade(fromAlpha, fromScale);
        if (sprite == null)
            return;
        sprite.TweenAlpha(toAlpha, duration);
        sprite.Transform.TweenScale(toScale, duration);
    }

    public void AttachGlow(Color color)
    {
        if (!canAttachGlow || InvisibleBullet || sprite == null)
            return;
        // Created at the first glow and then kept with the pooled bullet, so later shots only
        // recolour and reactivate it.
        glow ??= MakeGlow();
        glow.Color = color.WithAlpha(color.A * GlowStrength);
        glow.GameObject.SetActive(true);
    }

    SpriteRenderer MakeGlow()
    {
        GameObject halo = new("Glow", active: false, parent: sprite!.Transform);
        SpriteRenderer renderer = halo.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.Load("effects/glow");
        renderer.Additive = true;
        renderer.SortingLayer = sprite.SortingLayer;
        // One step below the sprite, so that the glow is drawn behind it.
        renderer.Order = sprite.Order - 1;
        halo.Transform.LocalScale = new Vector2(0.55f, 0.9f);
        return renderer;
    }

    void HideGlow() => glow?.GameObject.SetActive(false);

    public void AttachObject(string template) =>
        Pools.Spawn<MGEffectAttacher>(template, Transform.Position).target = Transform;

    /// <summary>While an elemental shield is active, bullets carry the ship's heat or cold.</summary>
    public void AttachElementalBullet(ref float dmg)
    {
        // Runs even without a shield. It comes first so that a heat or cold colour set below
        // replaces the bonus colour.
        AttachExpertItemFx();
        if (!resetTempStateOnDes || !Player.instanceExists || !Player.Instance.isElementalShieldOn)
            return;
        tempState = Player.Instance.tempState;
        if (tempState == TemperatureState.burned)
        {
            // Changes the caller's variable, so a second call on the same value would multiply it
            // again. SetDamage avoids this by starting from a fresh value.
            dmg *= Player.TEMP_BURNED_DMGMULT;
            AttachGlow(MGBulletConfig.instance.colorBurned);
        }
        else if (tempState == TemperatureState.chilled)
        {
            AttachGlow(MGBulletConfig.instance.colorChilled);
        }
    }

    public void AttachExpertItemFx()
    {
        GameManager battle = GameManager.Instance;
        Color color = MGBulletConfig.instance.colorBurned;
        // Reads damageType, which SetCore therefore sets beforehand. The wave bonus only shows if
        // neither of these applies: at wave index 3 its alpha is 0.4, which AttachGlow reduces to
        // 0.18, and from index 9 it stays at its maximum.
        if (battle.mod_Damage.total > 0 || (battle.mod_DamageHoming.total > 0 && damageType == DamageType.Homing))
            AttachGlow(color);
        else if (battle.mod_DamageMultWave.total > 0)
            AttachGlow(color.WithAlpha(Math.Clamp((LevelManager.GetWaveIndex() + 1) * 0.1f, 0, 1)));
    }

    public void AttachInjExpBullet(int level)
    {
        AttachGlow(MGBulletConfig.instance.colorToxic);
        bull6_injExp = true;
    }

    public void AttachEvolveBullet1() => AttachGlow(MGBulletConfig.instance.colorEvolveS1);

    public void AttachEvolveBullet2() => AttachGlow(MGBulletConfig.instance.colorEvolveS2);

    public void AttachShip1SkinFx(int id)
    {
        if (id == 4)
            AttachGlow(MGBulletConfig.instance.colorShip1Skin4);
    }
}
