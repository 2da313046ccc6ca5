using System.Collections;

namespace Vantorix.Game;

/// <summary>An attack that strengthens the enemies on the player's field.</summary>
/// <param name="Name">The end of the key of its description.</param>
/// <param name="StartEffect">Starts the effect.</param>
sealed record EnemyBoostAttack(string Icon, string Name, Action<TrapManager> StartEffect) : MatchAttack(Icon)
{
    public override IEnumerable<string> DescriptionKeys => [$"match_attack_{Name}"];

    public override bool CanOverlap => true;

    /// <summary>Returns the attack of a super wing; null for wings without one.</summary>
    public static EnemyBoostAttack? FindByWing(int wing)
    {
        string picture = $"wings/wing-{wing:00}";
        return wing switch
        {
            SuperWing.Zorvane => new(picture, "Shields", static traps => traps.StartEnemyShields(5)),
            SuperWing.Bulwark => new(picture, "Shields", static traps => traps.StartEnemyShields(8)),
            SuperWing.Cypher or SuperWing.Titan => new(picture, "Bombs", static traps => traps.StartBombBullets()),
            SuperWing.Nightmare => new(picture, "Mist", static _ => Pools.Spawn("Attacks/Mist")),
            _ => null,
        };
    }

    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        if (TrapManager.Instance is { } traps)
            StartEffect(traps);
        yield break;
    }
}
