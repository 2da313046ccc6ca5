/*
 * Registers the templates of the drifting gunship and its bullet, and wires up the parts that
 * SupportGunController drives. Gun builds the body, then leaves the portrait to Pilot and the
 * weapon to AddShot. The controller's OnEnable switches the light, the pilot and the contact bar,
 * so these fields must be set before it runs. AddShot hangs the muzzle on the barrel, so tranGun
 * must be set before that call.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the support gun, with the picture of its pilot.</summary>
static class SupportGunLooks
{
    /// <summary>
    /// Pilot draws a number from 1 to this one, so the pictures pilot-01 to pilot-06 have to exist.
    /// </summary>
    const int PilotCount = 6;

    static readonly Color FriendlyColor = Color.Hex("#8CFFB8");

    public static void Register()
    {
        Templates.Register("SupportGun", Gun);
        Templates.Register(
            "SupportGunBullet",
            static root =>
            {
                BulletController bullet = BulletTemplates.Bullet(root);
                bullet.hitBox!.Size = new Vector2(0.34f, 0.5f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/twin-2", "fire-green");
            }
        );
    }

    static void Gun(GameObject root)
    {
        TemplateParts.Circle(root, 0.6f, "SupportGun", Layers.Pickup);
        SupportGunController gun = root.Add<SupportGunController>();
        gun.lightActive = ShipLooks.AddChild(root, "Light");
        SpriteRenderer rays = ShipLooks.AddSprite(gun.lightActive, "Rays", "effects/rays", -42, additive: true);
        rays.Color = FriendlyColor.WithAlpha(0.44f);
        rays.Transform.LocalScale = new Vector2(1.5f);
        rays.GameObject.Add<MGSpin>().speed = 40;
        ShipLooks.AddSprite(root, "Body", "ships/support-gun", -40);
        // Mirrors the flame: -1 puts it at x = -0.29 and 1 at x = 0.29. Order -41 keeps both
        // behind the body at -40.
        foreach (int side in (int[])[-1, 1])
        {
            SpriteRenderer flame = ShipLooks.AddSprite(root, "Flame", "ships/flame", -41, additive: true);
            flame.Transform.LocalPosition = new Vector2(0.29f * side, -0.28f);
            flame.GameObject.Add<EngineFlame>().size = 0.36f;
        }
        SpriteRenderer barrel = ShipLooks.AddSprite(root, "Gun", "ships/turret", -39);
        barrel.Transform.LocalScale = new Vector2(0.72f);
        gun.tranGun = barrel.Transform;
        // The controller sets progress to timeActive / ContactTime, so the bar runs from 1 down to
        // 0: with 0.5 of 2 seconds left it stands at 0.25.
        gun.loadingProcess = ShipLooks.AddChild(root, "Contact").Add<ArcBar>();
        gun.loadingProcess.radius = 0.85f;
        gun.loadingProcess.halfAngle = 80;
        gun.loadingProcess.width = 0.07f;
        gun.loadingProcess.SetColors(Color.Hex("#0E1730A0"), FriendlyColor);
        gun.pilot = Pilot(root);
        AddShot(gun);
    }

    static GameObject Pilot(GameObject root)
    {
        GameObject portrait = ShipLooks.AddChild(root, "Pilot", new Vector2(-0.72f, 0.62f));
        SpriteRenderer background = ShipLooks.AddSprite(portrait, "Ground", "effects/disc", 29);
        background.Color = Color.Hex("#16345CE8");
        background.Transform.LocalScale = new Vector2(0.66f / background.Sprite!.Size.X);
        SpriteRenderer face = ShipLooks.AddSprite(
            portrait,
            "Face",
            $"pilots/pilot-{Rng.Range(1, PilotCount + 1):00}",
            30
        );
        face.Transform.LocalScale = new Vector2(0.44f);
        SpriteRenderer frame = ShipLooks.AddSprite(portrait, "Frame", "effects/ring-thin", 31, additive: true);
        frame.Color = FriendlyColor;
        frame.Transform.LocalScale = new Vector2(0.78f / frame.Sprite!.Size.X);
        return portrait;
    }

    static void AddShot(SupportGunController gun)
    {
        SkarvelLinearShot shot = ShipLooks
            .AddChild(gun.tranGun.GameObject, "Muzzle", new Vector2(0, 0.5f))
            .Add<SkarvelLinearShot>();
        shot._BulletTemplate = "SupportGunBullet";
        shot._BulletNum = 3;
        shot._BulletSpeed = 14;
        shot._BetweenDelay = 0.08f;
        shot.useLocalAngle = true;
        shot.localAngleOffset = 0;
        // ActivateSubGun overwrites this with 5% of the weapon's DPS when
        // UniverseXCallSkill.Instance exists, for example with 20 at a DPS of 400. Otherwise the 9
        // stays.
        shot.damage = 9;
        shot.shotAudioClip = "shot-needle";
        // Its countdown starts at infinity, so nothing is fired until the controller calls Begin.
        gun.attack = gun.GameObject.Add<SupportGunAttack>();
        gun.attack.skarvelShot = shot;
    }
}
