namespace Vantorix.Game;

/// <summary>Dim background rocks that give a rock field depth. They collide with nothing.</summary>
public sealed class BackgroundRocks : Component
{
    const int RocksPerSecond = 3;
    const float Top = 7;
    const float MinSpeed = 0.7f;
    const float MaxSpeed = 2;

    readonly List<(Transform Place, float Speed)> rocks = [];

    /// <summary>Spawns background rocks for the given number of seconds.</summary>
    public static void SpawnFor(float seconds)
    {
        BackgroundRocks field = new GameObject("Far rocks").Add<BackgroundRocks>();
        for (int i = 0; i < seconds * RocksPerSecond; i++)
            field.Add(nearness: GameRandom.Fraction, delay: (float)i / RocksPerSecond);
    }

    /// <summary>Adds a rock. The nearer it is, from 0 to 1, the larger, brighter and faster.</summary>
    void Add(float nearness, float delay)
    {
        SpriteRenderer rock = new GameObject("Far rock", parent: Transform).Add<SpriteRenderer>();
        rock.Sprite = Sprite.Load($"rocks/rock-{GameRandom.Range(1, 3)}-medium");
        rock.SortingLayer = "Background";
        rock.Order = 5;
        float light = 0.26f + 0.18f * nearness;
        rock.Color = new Color(light, light, 1.2f * light, 1);
        rock.Transform.LocalScale = new Vector2(0.25f + 0.5f * nearness);
        rock.GameObject.Add<Rotator>().RandomSpeedRange = [-25, 25];
        float speed = MinSpeed + (MaxSpeed - MinSpeed) * nearness;
        // It starts so far above the field that it arrives there after the delay.
        rock.Transform.LocalPosition = new Vector2(GameRandom.Range(-4f, 4f), Top + delay * speed);
        rocks.Add((rock.Transform, speed));
    }

    protected override void Update()
    {
        foreach ((Transform place, float speed) in rocks)
            place.LocalPosition -= new Vector2(0, speed * Time.Delta);
        if (rocks.TrueForAll(static rock => rock.Place.LocalPosition.Y < -Top))
            GameObject.Destroy();
    }
}
