using System.Globalization;

namespace Vantorix.Game;

/// <summary>A volley fired by one kind of enemy, read from a line of data/Patterns/Volleys.txt.</summary>
sealed class EnemyVolley
{
    const string AssetPath = "Patterns/Volleys";

    /// <summary>Maximum speed of accelerating bullets, as a multiple of the enemy's bullet speed.</summary>
    public const float MaxSpeedFactor = 1.8f;

    /// <summary>Speed of swaying bullets, in the unit of <see cref="BulletSteering.SwaySpeed"/>.</summary>
    public const float SwaySpeed = 6;

    /// <summary>What each option of a line sets. The comment at the top of the file explains them.</summary>
    static readonly Dictionary<string, Action<EnemyVolley, float>> Options = new()
    {
        ["ways"] = (volley, value) => volley.BulletCount = (int)value,
        ["round"] = (volley, value) =>
        {
            volley.BulletCount = (int)value;
            volley.IsRound = true;
        },
        ["spread"] = (volley, value) => volley.SpreadDegrees = value,
        ["side"] = (volley, value) => volley.StartSpacing = value,
        ["times"] = (volley, value) => volley.ShotCount = (int)value,
        ["gap"] = (volley, value) => volley.SecondsBetweenShots = value,
        ["pace"] = (volley, value) => volley.SpeedFactor = value,
        ["push"] = (volley, value) => volley.Acceleration = value,
        ["bend"] = (volley, value) => volley.TurnSpeed = value,
        ["sway"] = (volley, value) => volley.SwayDegrees = value,
    };

    /// <summary>The volleys by kind of enemy.</summary>
    static EnemyVolley[]? all;

    public BulletLook Look { get; private init; } = null!;
    public int BulletCount { get; private set; } = 1;
    public int ShotCount { get; private set; } = 1;
    public float SecondsBetweenShots { get; private set; } = 0.25f;
    public float SpeedFactor { get; private set; } = 1;

    /// <summary>Degrees between the directions of the first and the last bullet.</summary>
    public float SpreadDegrees { get; private set; }

    /// <summary>Distance between the starting points of the first and the last bullet.</summary>
    public float StartSpacing { get; private set; }

    /// <summary>Speed gained per second.</summary>
    public float Acceleration { get; private set; }

    /// <summary>Degrees per second by which the bullets turn.</summary>
    public float TurnSpeed { get; private set; }

    /// <summary>Width of the swaying motion in degrees.</summary>
    public float SwayDegrees { get; private set; }

    /// <summary>Whether the bullets fly in all directions instead of down.</summary>
    public bool IsRound { get; private set; }

    /// <summary>Whether the volley flies at the ship instead of down.</summary>
    public bool IsAimed { get; private set; }

    /// <param name="kind">
    /// See <see cref="Enemy.Kind"/>. If the file has too few lines, which is a mistake, the last one is used.
    /// </param>
    public static EnemyVolley Get(int kind)
    {
        all ??= Read([]);
        return all[Math.Clamp(kind, 0, all.Length - 1)];
    }

    /// <summary>Returns the mistakes in the data file, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        List<string> errors = [];
        int kinds = Read(errors).Length;
        if (kinds != EnemyLook.KindCount)
            errors.Add(
                $"{AssetPath}.txt: the file has lines for {kinds} kinds of enemies, but "
                    + $"{nameof(EnemyLook)}.{nameof(EnemyLook.KindCount)} is {EnemyLook.KindCount}"
            );
        return errors;
    }

    static EnemyVolley[] Read(List<string> errors)
    {
        List<EnemyVolley> volleys = [];
        string[] lines = (Assets.ReadText(AssetPath) ?? "").Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            int lineNumber = i + 1;
            string content = lines[i].Split('#')[0];
            string[] words = content.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length > 0)
                volleys.Add(ParseLine(words, error => errors.Add($"{AssetPath}.txt:{lineNumber}: {error}")));
        }
        // Without the file, all enemies fire a single bullet.
        if (volleys.Count == 0)
            volleys.Add(ParseLine(["orb"], errors.Add));
        return [.. volleys];
    }

    static EnemyVolley ParseLine(string[] words, Action<string> reportError)
    {
        BulletLook? look = BulletLooks.Find(words[0]);
        if (look == null)
            reportError($"there is no bullet \"{words[0]}\"");
        EnemyVolley volley = new() { Look = look ?? BulletLooks.All[0] };
        foreach (string word in words.Skip(1))
        {
            if (word == "aimed")
                volley.IsAimed = true;
            else if (!TrySetOption(volley, word))
                reportError($"unknown option \"{word}\"");
        }
        return volley;
    }

    /// <summary>Applies an option such as "ways=3". Returns false if it is unknown or not a number.</summary>
    static bool TrySetOption(EnemyVolley volley, string option)
    {
        string[] parts = option.Split('=');
        if (
            parts.Length != 2
            || !Options.TryGetValue(parts[0], out Action<EnemyVolley, float>? setValue)
            || !float.TryParse(parts[1], CultureInfo.InvariantCulture, out float value)
        )
            return false;
        setValue(volley, value);
        return true;
    }
}
