using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the additional weapons that come with the later skins of ships 3, 4 and 6.</summary>
static class ExtraGunLooks
{
    static readonly Vector2 AimedGunPosition = new(0.5f, 0.02f);
    static readonly Vector2 LauncherPosition = new(0.56f, 0.02f);

    public static void Register() =>
        Templates.Register(
            "Razor6",
            static root =>
            {
                BulletController razor = BulletTemplates.Bullet(root);
                razor.hitsBeforeDes = 3;
                razor.reHitSameTarget = false;
                razor.hitBox!.Size = new Vector2(0.4f, 0.3f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/blade-3", "fire-violet");
                BulletTemplates.Trail(root, 0.16f, 0.3f, "#C77BFFA0", "#5B2BFF00");
            }
        );

    /// <summary>Adds the skin component. Skins with additional weapons need a subclass.</summary>
    public static MGShipSkin AddSkin(GameObject root, int ship, int skin)
    {
        if (!Skins.HasExtras(skin))
            return root.Add<MGShipSkin>();
        return ship switch
        {
            3 => root.Add<MGShipSkin_3Sub>(),
            4 => root.Add<MGShipSkin_4>(),
            _ => root.Add<MGShipSkin>(),
        };
    }

    public static void AddGuns(GameObject body, MGShipSkin shipSkin, string? palette)
    {
        if (shipSkin is MGShipSkin_3Sub aimingSkin)
        {
            aimingSkin.guns = [AddAimedGun(body, -1, palette), AddAimedGun(body, 1, palette)];
            aimingSkin.tMuzzles = [.. aimingSkin.guns.Select(AddMuzzle)];
        }
        if (shipSkin is MGShipSkin_4 missileSkin)
            missileSkin.missileRenderers = [AddMissile(body, -1), AddMissile(body, 1)];
    }

    static Transform AddAimedGun(GameObject body, int side, string? palette)
    {
        SpriteRenderer gun = ShipLooks.AddSprite(body, "Aimed gun", "ships/turret", 1, palette: palette);
        gun.Transform.LocalPosition = AimedGunPosition with { X = AimedGunPosition.X * side };
        gun.Transform.LocalScale = new Vector2(0.42f);
        return gun.Transform;
    }

    static Transform AddMuzzle(Transform gun) =>
        ShipLooks.AddChild(gun.GameObject, "Muzzle", new Vector2(0, 0.5f)).Transform;

    static SpriteRenderer AddMissile(GameObject body, int side)
    {
        SpriteRenderer missile = ShipLooks.AddSprite(body, "Missile", "bullets/missile-2", 1);
        missile.Transform.LocalPosition = LauncherPosition with { X = LauncherPosition.X * side };
        missile.Transform.LocalScale = new Vector2(0.8f);
        return missile;
    }

    /// <summary>Adds a gun that fires a fan of blades, each of which passes through its first two targets.</summary>
    public static SkarvelBaseShot AddRazors(GameObject ship)
    {
        SkarvelNwayShot shot = ShipLooks.AddChild(ship, "Razors", new Vector2(0, 0.5f)).Add<SkarvelNwayShot>();
        shot._BulletTemplate = "Razor6";
        shot._BulletNum = 5;
        shot._WayNum = 5;
        shot._BetweenAngle = 14;
        shot._CenterAngle = 0;
        shot._BulletSpeed = 13;
        shot.shotAudioClip = "shot-blade";
        return shot;
    }
}
