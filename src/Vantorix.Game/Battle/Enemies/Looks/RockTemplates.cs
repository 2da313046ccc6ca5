namespace Vantorix.Game;

static class RockTemplates
{
    static readonly string[] Sizes = ["small", "medium", "large"];
    static readonly float[] Radii = [0.24f, 0.38f, 0.55f];

    public static void Register()
    {
        Templates.Register("Rock", static root => Rock(root, root.Add<Stone>(), firstKind: 1));
        Templates.Register(
            "StoneSpecial",
            static root =>
            {
                StoneElectric rock = root.Add<StoneElectric>();
                rock.electronic = TemplateParts.AddChild(root, "Sparks");
                ParticleSystem sparks = rock.electronic.Add<ParticleSystem>();
                sparks.Data = ParticleData.Load("ElectroGlow");
                sparks.SortingLayer = "Enemies";
                sparks.Order = 2;
                Rock(root, rock, firstKind: 5);
            }
        );
    }

    /// <summary>Builds a rock with two sprites for each size. Iron and explosive rocks have their own.</summary>
    static void Rock(GameObject root, Stone rock, int firstKind)
    {
        root.Tag = "Ebull";
        root.Layer = Layers.Enemy;
        GameObject body = TemplateParts.AddChild(root, "Body");
        rock.mSpriteRenderer = TemplateParts.AddSprite(body, $"rocks/rock-{firstKind}-small");
        // Rocks are deadly on contact, so a lit edge sets them off from the background.
        rock.mSpriteRenderer.Effects.GlowWidth = 7;
        rock.mSpriteRenderer.Effects.GlowColor = Color.Hex("#FF9A50D0");
        body.Add<MGSpin>().randomOnEnable = [-50, 50];
        rock.sprites =
        [
            .. Sizes.SelectMany(size =>
                new[]
                {
                    Sprite.Load($"rocks/rock-{firstKind}-{size}"),
                    Sprite.Load($"rocks/rock-{firstKind + 1}-{size}"),
                }
            ),
        ];
        rock.sprIronStone = Sprite.Load("rocks/iron-large");
        rock.sprExplosiveStone = Sprite.Load("rocks/explosive-large");
        rock.bCol2D = [.. Radii.Select(radius => Shape(root, radius))];
        rock.fxIronStone = TemplateParts.AddChild(root, "Gleam", active: false);
        TemplateParts.Light(rock.fxIronStone, "effects/flare", "#C8E8FF80", 1).Transform.LocalScale = new Vector2(0.7f);
        rock.fxIronStone.Add<MGSpin>().speed = 60;
        rock.fxPower = Templates.Create("Looks/Carrier", parent: root.Transform);
        (rock.fireSpecial, SkarvelCircleShot lastShot) = TemplateParts.Gun<SkarvelCircleShot>(
            root,
            "Last shot",
            1,
            loops: false
        );
        lastShot._BulletTemplate = "dot@orange";
        lastShot._BulletNum = 8;
        lastShot._BulletSpeed = 3;
        lastShot.useRandomAngle = true;
        (rock.fireStoneExplosion, SkarvelCircleShot burst) = TemplateParts.Gun<SkarvelCircleShot>(
            root,
            "Burst",
            1,
            loops: false
        );
        burst._BulletTemplate = "orb@yellow";
        burst._BulletNum = 18;
        burst._BulletSpeed = 3.2f;
        burst.useRandomAngle = true;
    }

    static CircleCollider Shape(GameObject root, float radius)
    {
        CircleCollider shape = root.Add<CircleCollider>();
        shape.Radius = radius;
        shape.Enabled = false;
        return shape;
    }
}
