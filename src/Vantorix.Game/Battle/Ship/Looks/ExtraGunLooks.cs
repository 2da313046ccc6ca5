using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the additional weapons that come with the later skins of ships 3, 4 and 6.</summary>
static class ExtraGunLooks
{
    static readonly Vector2 AimedGun = new(0.5f, 0.02f);
    static readonly Vector2 Launcher = new(0.56f, 0.02f);

    public static void Register() =>
        Templates.Register(
            "Razor6",
            static thing =>
            {
                BulletController razor = BulletTemplates.Bullet(thing);
                razor.hitsBeforeDes = 3;
                razor.reHitSameTarget = false;
                razor.hitBox!.Size = new Vector2(0.4f, 0.3f);
                thing.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/blade-3", "fire-violet");
                BulletTemplates.Trail(thing, 0.16f, 0.3f, "#C77BFFA0", "#5B2BFF00");
            }
        );

    /// <summary>Adds the skin component. Skins with additional weapons need a subclass.</summary>
    public static MGShipSkin AddSkin(GameObject thing, int ship, int skin) =>
        !Skins.HasExtras(skin)
            ? thing.Add<MGShipSkin>()
            : ship switch
            {
                3 => thing.Add<MGShipSkin_3Sub>(),
                4 => thing.Add<MGShipSkin_4>(),
                _ => thing.Add<MGShipSkin>(),
            };

    public static void AddGuns(GameObject body, MGShipSkin skin, string? palette)
    {
        if (skin is MGShipSkin_3Sub aimed)
        {
            aimed.guns = [Gun(body, -1, palette), Gun(body, 1, palette)];
            aimed.tMuzzles =
            [
                .. aimed.guns.Select(static gun =>
                    ShipLooks.Child(gun.GameObject, "Muzzle", new Vector2(0, 0.5f)).Transform
                ),
            ];
        }
        if (skin is MGShipSkin_4 launching)
            launching.missileRenderers = [Missile(body, -1), Missile(body, 1)];
    }

    static Transform Gun(GameObject body, int side, string? palette)
    {
        SpriteRenderer gun = ShipLooks.Picture(body, "Aimed gun", "ships/turret", 1, palette: palette);
        gun.Transform.LocalPosition = AimedGun with { X = AimedGun.X * side };
        gun.Transform.LocalScale = new Vector2(0.42f);
        return gun.Transform;
    }

    static SpriteRenderer Missile(GameObject body, int side)
    {
        SpriteRenderer missile = ShipLooks.Picture(body, "Missile", "bullets/missile-2", 1);
        missile.Transform.LocalPosition = Launcher with { X = Launcher.X * side };
        missile.Transform.LocalScale = new Vector2(0.8f);
        return missile;
    }

    /// <summary>Adds a gun that fires a fan of blades, each of which passes through its first two targets.</summary>
    public static SkarvelBaseShot Razors(GameObject ship)
    {
        SkarvelNwayShot razors = ShipLooks.Child(ship, "Razors", new Vector2(0, 0.5f)).Add<SkarvelNwayShot>();
        razors._BulletTemplate = "Razor6";
        razors._BulletNum = 5;
        razors._WayNum = 5;
        razors._BetweenAngle = 14;
        razors._CenterAngle = 0;
        razors._BulletSpeed = 13;
        razors.shotAudioClip = "shot-blade";
        return razors;
    }
}
