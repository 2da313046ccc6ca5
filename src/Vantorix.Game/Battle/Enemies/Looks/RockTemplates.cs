namespace Vantorix.Game;

static class RockTemplates
{
    static readonly string[] Sizes = ["small", "medium", "large"];

    /// <summary>Hit radii by size.</summary>
    static readonly float[] Radii = [0.24f, 0.38f, 0.55f];

    public static void Register()
    {
        Templates.Register("Rock", static root => BuildRock(root, root.Add<Rock>(), firstKind: 1));
        Templates.Register(
            "StoneSpecial",
            static root =>
            {
                ElectricRock rock = root.Add<ElectricRock>();
                rock.Sparks = TemplateParts.AddChild(root, "Sparks");
                ParticleSystem sparks = rock.Sparks.Add<ParticleSystem>();
                sparks.Data = ParticleEffect.Load("ElectroGlow");
                sparks.SortingLayer = "Enemies";
                sparks.Order = 2;
                BuildRock(root, rock, firstKind: 5);
            }
        );
    }

    /// <summary>
    /// Builds a rock. Each size has two sprites, that of <paramref name="firstKind"/> and the one after it.
    /// </summary>
    static void BuildRock(GameObject root, Rock rock, int firstKind)
    {
        root.Tag = "Ebull";
        root.Layer = CollisionLayers.Enemy;
        GameObject body = TemplateParts.AddChild(root, "Body");
        rock.Picture = TemplateParts.AddSprite(body, $"rocks/rock-{firstKind}-small");
        // Rocks are deadly on contact, so a lit edge sets them off from the background.
        rock.Picture.Effects.GlowWidth = 7;
        rock.Picture.Effects.GlowColor = Color.FromHex("#FF9A50D0");
        body.Add<Rotator>().RandomSpeedRange = [-50, 50];
        rock.Sprites =
        [
            .. Sizes.SelectMany(size =>
                new[]
                {
                    Sprite.Load($"rocks/rock-{firstKind}-{size}"),
                    Sprite.Load($"rocks/rock-{firstKind + 1}-{size}"),
                }
            ),
        ];
        rock.IronSprite = Sprite.Load("rocks/iron-large");
        rock.ExplosiveSprite = Sprite.Load("rocks/explosive-large");
        rock.SizeColliders = [.. Radii.Select(radius => AddShape(root, radius))];
        rock.IronEffect = TemplateParts.AddChild(root, "Gleam", active: false);
        TemplateParts.AddLight(rock.IronEffect, "effects/flare", "#C8E8FF80", 1).Transform.LocalScale = new Vector2(
            0.7f
        );
        rock.IronEffect.Add<Rotator>().Speed = 60;
        rock.PowerUpEffect = Templates.Create("Looks/Carrier", parent: root.Transform);
        (rock.LastShot, CircleShot lastShot) = TemplateParts.AddGun<CircleShot>(root, "Last shot", 1, loops: false);
        lastShot.BulletTemplate = "dot@orange";
        lastShot.BulletCount = 8;
        lastShot.BulletSpeed = 3;
        lastShot.HasRandomStartAngle = true;
        (rock.ExplosionShot, CircleShot burst) = TemplateParts.AddGun<CircleShot>(root, "Burst", 1, loops: false);
        burst.BulletTemplate = "orb@yellow";
        burst.BulletCount = 18;
        burst.BulletSpeed = 3.2f;
        burst.HasRandomStartAngle = true;
    }

    static CircleCollider AddShape(GameObject root, float radius)
    {
        CircleCollider shape = root.Add<CircleCollider>();
        shape.Radius = radius;
        shape.Enabled = false;
        return shape;
    }
}
