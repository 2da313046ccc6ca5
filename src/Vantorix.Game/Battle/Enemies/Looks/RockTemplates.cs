namespace Vantorix.Game;

static class RockTemplates
{
    static readonly string[] Sizes = ["small", "medium", "large"];
    static readonly float[] Radii = [0.24f, 0.38f, 0.55f];

    public static void Register()
    {
        Templates.Register("Rock", static thing => Rock(thing, thing.Add<Stone>(), firstKind: 1));
        Templates.Register(
            "StoneSpecial",
            static thing =>
            {
                StoneElectric rock = thing.Add<StoneElectric>();
                rock.electronic = TemplateParts.Child(thing, "Sparks");
                ParticleSystem sparks = rock.electronic.Add<ParticleSystem>();
                (sparks.Data, sparks.SortingLayer, sparks.Order) = (ParticleData.Load("ElectroGlow"), "Enemies", 2);
                Rock(thing, rock, firstKind: 5);
            }
        );
    }

    /// <summary>Builds a rock with two sprites for each size. Iron and explosive rocks have their own.</summary>
    static void Rock(GameObject thing, Stone rock, int firstKind)
    {
        (thing.Tag, thing.Layer) = ("Ebull", Layers.Enemy);
        GameObject body = TemplateParts.Child(thing, "Body");
        rock.mSpriteRenderer = TemplateParts.Picture(body, $"rocks/rock-{firstKind}-small");
        // Rocks are deadly on contact, so a lit edge sets them off from the background.
        (rock.mSpriteRenderer.Effects.GlowWidth, rock.mSpriteRenderer.Effects.GlowColor) = (7, Color.Hex("#FF9A50D0"));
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
        rock.bCol2D = [.. Radii.Select(radius => Shape(thing, radius))];
        rock.fxIronStone = TemplateParts.Child(thing, "Gleam", active: false);
        TemplateParts.Light(rock.fxIronStone, "effects/flare", "#C8E8FF80", 1).Transform.LocalScale = new Vector2(0.7f);
        rock.fxIronStone.Add<MGSpin>().speed = 60;
        rock.fxPower = Templates.Create("Looks/Carrier", parent: thing.Transform);
        (rock.fireSpecial, SkarvelCircleShot last) = TemplateParts.Gun<SkarvelCircleShot>(
            thing,
            "Last shot",
            1,
            loops: false
        );
        (last._BulletTemplate, last._BulletNum, last._BulletSpeed, last.useRandomAngle) = ("dot@orange", 8, 3, true);
        (rock.fireStoneExplosion, SkarvelCircleShot burst) = TemplateParts.Gun<SkarvelCircleShot>(
            thing,
            "Burst",
            1,
            loops: false
        );
        (burst._BulletTemplate, burst._BulletNum, burst._BulletSpeed, burst.useRandomAngle) = (
            "orb@yellow",
            18,
            3.2f,
            true
        );
    }

    static CircleCollider Shape(GameObject thing, float radius)
    {
        CircleCollider shape = thing.Add<CircleCollider>();
        (shape.Radius, shape.Enabled) = (radius, false);
        return shape;
    }
}
