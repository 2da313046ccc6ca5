using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the additional weapons that come with the later skins of three ships: self-aiming guns for ship 3, missiles
/// for ship 4, and razors for ship 6, which are blades that pass through several targets.
/// </summary>
static class ExtraGunLooks
{
    static readonly Vector2 AimedGunPosition = new(0.5f, 0.02f);
    static readonly Vector2 LauncherPosition = new(0.56f, 0.02f);

    public static void Register() =>
        Templates.Register(
            "Ship6Razor",
            static root =>
            {
                PlayerBullet razor = BulletTemplates.SetUpBullet(root);
                // It passes through two targets, and ends at the third.
                razor.HitsLeft = 3;
                razor.CanHitTargetAgain = false;
                razor.HitBox!.Size = new Vector2(0.4f, 0.3f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/blade-3", "fire-violet");
                BulletTemplates.AddTrail(root, seconds: 0.16f, width: 0.3f, "#C77BFFA0", "#5B2BFF00");
            }
        );

    /// <summary>
    /// Adds the component of a skin. Those with guns or missiles need a subclass of it. The razors of ship 6 do not,
    /// because its weapon fires them.
    /// </summary>
    public static ShipSkin AddSkin(GameObject root, int ship, int skin)
    {
        if (SkinKind.Find(skin) is not { HasSpecialAbility: true })
            return root.Add<ShipSkin>();
        return ship switch
        {
            3 => root.Add<Ship3AimingSkin>(),
            4 => root.Add<Ship4MissileSkin>(),
            _ => root.Add<ShipSkin>(),
        };
    }

    /// <summary>Adds the visible guns or missiles to a skin that has some.</summary>
    public static void AddGuns(GameObject body, ShipSkin shipSkin, string? palette)
    {
        if (shipSkin is Ship3AimingSkin aimingSkin)
        {
            aimingSkin.Guns = [AddAimedGun(body, side: -1, palette), AddAimedGun(body, side: 1, palette)];
            aimingSkin.Muzzles = [.. aimingSkin.Guns.Select(AddMuzzle)];
        }
        if (shipSkin is Ship4MissileSkin missileSkin)
            missileSkin.LoadedMissiles = [AddMissile(body, side: -1), AddMissile(body, side: 1)];
    }

    static Transform AddAimedGun(GameObject body, int side, string? palette)
    {
        SpriteRenderer gun = ShipLooks.AddSprite(body, "Aimed gun", "ships/turret", order: 1, palette: palette);
        gun.Transform.LocalPosition = AimedGunPosition with { X = AimedGunPosition.X * side };
        gun.Transform.LocalScale = new Vector2(0.42f);
        return gun.Transform;
    }

    static Transform AddMuzzle(Transform gun) =>
        ShipLooks.AddChild(gun.GameObject, "Muzzle", new Vector2(0, 0.5f)).Transform;

    static SpriteRenderer AddMissile(GameObject body, int side)
    {
        SpriteRenderer missile = ShipLooks.AddSprite(body, "Missile", "bullets/missile-2", order: 1);
        missile.Transform.LocalPosition = LauncherPosition with { X = LauncherPosition.X * side };
        missile.Transform.LocalScale = new Vector2(0.8f);
        return missile;
    }

    /// <summary>Adds a gun that fires a fan of razors.</summary>
    public static BaseShot AddRazors(GameObject ship)
    {
        FanShot shot = ShipLooks.AddChild(ship, "Razors", new Vector2(0, 0.5f)).Add<FanShot>();
        shot.BulletTemplate = "Ship6Razor";
        shot.BulletCount = 5;
        shot.WayCount = 5;
        shot.DegreesBetweenWays = 14;
        shot.CenterAngle = 0;
        shot.BulletSpeed = 13;
        shot.ShotSound = "shot-blade";
        return shot;
    }
}
