/*
 * Describes the support gun as two templates, the gun itself and the bullet it fires. BuildGun
 * adds the collision circle and the SupportGunship, then stores the parts that the helpers return
 * in that component's fields. Gun and bullet are linked only by the name SupportGunBullet, which
 * Register and AddShot must spell alike. AddShot needs the barrel in gun.Gun, so it has to run
 * after that field is set.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the support gun with its shot, and the picture of its pilot.</summary>
static class SupportGunTemplates
{
    const int PilotCount = 6;

    static readonly Color FriendlyColor = Color.FromHex("#8CFFB8");

    public static void Register()
    {
        Templates.Register("SupportGun", BuildGun);
        Templates.Register(
            "SupportGunBullet",
            static root =>
            {
                // Has to come first, because the next lines rely on the bullet's hit box and
                // sprite renderer being there.
                PlayerBullet bullet = BulletTemplates.SetUpBullet(root);
                bullet.HitBox!.Size = new Vector2(0.34f, 0.5f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/twin-2", "fire-green");
            }
        );
    }

    static void BuildGun(GameObject root)
    {
        TemplateParts.AddCircle(root, 0.6f, "SupportGun", CollisionLayers.Pickup);
        SupportGunship gun = root.Add<SupportGunship>();
        gun.ActivationLight = AddActivationLight(root);
        // Higher orders are drawn in front: rays -42, flames -41, body -40, barrel -39. The
        // portrait's 29 to 31 put it before them all.
        ShipLooks.AddSprite(root, "Body", "ships/support-gun", order: -40);
        foreach (int side in (int[])[-1, 1])
        {
            SpriteRenderer flame = ShipLooks.AddSprite(root, "Flame", "ships/flame", order: -41, additive: true);
            flame.Transform.LocalPosition = new Vector2(0.29f * side, -0.28f);
            flame.GameObject.Add<EngineFlame>().Size = 0.36f;
        }
        SpriteRenderer barrel = ShipLooks.AddSprite(root, "Gun", "ships/turret", order: -39);
        barrel.Transform.LocalScale = new Vector2(0.72f);
        gun.Gun = barrel.Transform;
        gun.ActivationBar = AddActivationBar(root);
        gun.Pilot = AddPilot(root);
        AddShot(gun);
    }

    /// <summary>Adds rays that turn behind the gun until it is activated.</summary>
    static GameObject AddActivationLight(GameObject root)
    {
        GameObject light = ShipLooks.AddChild(root, "Light");
        SpriteRenderer rays = ShipLooks.AddSprite(light, "Rays", "effects/rays", order: -42, additive: true);
        rays.Color = FriendlyColor.WithAlpha(0.44f);
        rays.Transform.LocalScale = new Vector2(1.5f);
        rays.GameObject.Add<Rotator>().Speed = 40;
        return light;
    }

    static ArcBar AddActivationBar(GameObject root)
    {
        ArcBar bar = ShipLooks.AddChild(root, "Contact").Add<ArcBar>();
        bar.Radius = 0.85f;
        bar.HalfAngle = 80;
        bar.Width = 0.07f;
        bar.SetColors(Color.FromHex("#0E1730A0"), FriendlyColor);
        return bar;
    }

    static GameObject AddPilot(GameObject root)
    {
        GameObject portrait = ShipLooks.AddChild(root, "Pilot", new Vector2(-0.72f, 0.62f));
        SpriteRenderer background = ShipLooks.AddSprite(portrait, "Ground", "effects/disc", order: 29);
        background.Color = Color.FromHex("#16345CE8");
        // Dividing by the sprite's width makes the disc 0.66 wide whatever the size of its
        // picture: a width of 2 gives a scale of 0.33.
        background.Transform.LocalScale = new Vector2(0.66f / background.Sprite!.Size.X);
        // The upper bound is exclusive, so the + 1 keeps pilot 6 in the draw. The 00 format pads
        // the number: 3 loads pilots/pilot-03.
        int pilot = GameRandom.Range(1, PilotCount + 1);
        SpriteRenderer face = ShipLooks.AddSprite(portrait, "Face", $"pilots/pilot-{pilot:00}", order: 30);
        face.Transform.LocalScale = new Vector2(0.44f);
        SpriteRenderer frame = ShipLooks.AddSprite(portrait, "Frame", "effects/ring-thin", order: 31, additive: true);
        frame.Color = FriendlyColor;
        frame.Transform.LocalScale = new Vector2(0.78f / frame.Sprite!.Size.X);
        return portrait;
    }

    static void AddShot(SupportGunship gun)
    {
        // The muzzle is a child of the barrel, so it turns with it, and bullets leave from the
        // barrel's end at whatever angle it has.
        LinearShot shot = ShipLooks.AddChild(gun.Gun.GameObject, "Muzzle", new Vector2(0, 0.5f)).Add<LinearShot>();
        shot.BulletTemplate = "SupportGunBullet";
        shot.BulletCount = 3;
        shot.BulletSpeed = 14;
        // The three bullets of a burst span two gaps, 0.16 seconds in total. A longer gap or more
        // bullets could make a burst run into the next.
        shot.SecondsBetweenBullets = 0.08f;
        shot.ShouldUseOwnRotation = true;
        shot.LocalAngleOffset = 0;
        shot.Damage = 9;
        shot.ShotSound = "shot-needle";
        gun.Attack = gun.GameObject.Add<SupportGunAttack>();
        gun.Attack.ShotPattern = shot;
    }
}
