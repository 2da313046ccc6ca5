namespace Vantorix.Game;

/// <summary>
/// The templates of the two kinds of rocks: ordinary ones, and electric ones, which only fall in missions.
/// </summary>
static class RockTemplates
{
    static readonly string[] Sizes = ["small", "medium", "large"];

    /// <summary>Hit radii by size.</summary>
    static readonly float[] Radii = [0.24f, 0.38f, 0.55f];

    public static void Register()
    {
        Templates.Register("Rock", static root => BuildRock(root, root.Add<Rock>(), firstSprite: 1));
        Templates.Register(
            "ElectricRock",
            static root =>
            {
                ElectricRock rock = root.Add<ElectricRock>();
                rock.Sparks = TemplateParts.AddChild(root, "Sparks");
                ParticleSystem sparks = rock.Sparks.Add<ParticleSystem>();
                sparks.PlayedEffect = ParticleEffect.Load("ElectroGlow");
                sparks.SortingLayer = "Enemies";
                sparks.Order = 2;
                BuildRock(root, rock, firstSprite: 5);
            }
        );
    }

    /// <param name="firstSprite">
    /// Number of the rock's sprites in data/Sprites/rocks. The next number is a second variant of the same rock.
    /// </param>
    static void BuildRock(GameObject root, Rock rock, int firstSprite)
    {
        root.Tag = ContactTags.DeadlyToShip;
        root.Layer = CollisionLayers.Enemy;
        AddBody(root, rock, firstSprite);
        rock.SizeColliders = [.. Radii.Select(radius => AddDisabledShape(root, radius))];
        rock.IronEffect = TemplateParts.AddChild(root, "Gleam", active: false);
        SpriteRenderer gleam = TemplateParts.AddLight(rock.IronEffect, "effects/flare", "#C8E8FF80", order: 1);
        gleam.Transform.LocalScale = new Vector2(0.7f);
        rock.IronEffect.Add<Rotator>().Speed = 60;
        rock.PowerUpEffect = Templates.Create("Looks/CarrierGlow", parent: root.Transform);
        rock.DeathGun = AddGun(root, "Last shot", "dot@orange", bulletCount: 8, speed: 3);
        rock.ExplosiveDeathGun = AddGun(root, "Burst", "orb@yellow", bulletCount: 18, speed: 3.2f);
    }

    static void AddBody(GameObject root, Rock rock, int firstSprite)
    {
        GameObject body = TemplateParts.AddChild(root, "Body");
        rock.Picture = TemplateParts.AddSprite(body, $"rocks/rock-{firstSprite}-small");
        // Rocks are deadly on contact, so a lit edge sets them off from the background.
        rock.Picture.Effects.GlowWidth = 7;
        rock.Picture.Effects.GlowColor = Color.FromHex("#FF9A50D0");
        body.Add<Rotator>().RandomSpeedRange = [-50, 50];
        // Both variants of the smallest size, then those of the medium size, and then those of the largest one.
        rock.Sprites =
        [
            .. Sizes.SelectMany(size =>
                new[]
                {
                    Sprite.Load($"rocks/rock-{firstSprite}-{size}"),
                    Sprite.Load($"rocks/rock-{firstSprite + 1}-{size}"),
                }
            ),
        ];
        rock.IronSprite = Sprite.Load("rocks/iron-large");
        rock.ExplosiveSprite = Sprite.Load("rocks/explosive-large");
    }

    /// <summary>Adds the hit shape for one size. The rock enables it when it gets that size.</summary>
    static CircleCollider AddDisabledShape(GameObject root, float radius)
    {
        CircleCollider shape = root.Add<CircleCollider>();
        shape.Radius = radius;
        shape.Enabled = false;
        return shape;
    }

    /// <summary>Adds a gun that fires a single ring of bullets.</summary>
    static PatternGun AddGun(GameObject root, string name, string bulletTemplate, int bulletCount, float speed)
    {
        (PatternGun gun, CircleShot ring) = TemplateParts.AddGun<CircleShot>(root, name, interval: 1, loops: false);
        ring.BulletTemplate = bulletTemplate;
        ring.BulletCount = bulletCount;
        ring.BulletSpeed = speed;
        ring.HasRandomStartAngle = true;
        return gun;
    }
}
