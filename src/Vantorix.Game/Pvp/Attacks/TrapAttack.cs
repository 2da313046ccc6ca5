using System.Collections;

namespace Vantorix.Game;

/// <summary>Traps that also occur in other battles. If there are several, they come one after the other.</summary>
/// <param name="Seconds">How long each trap keeps the field busy.</param>
sealed record TrapAttack(string Icon, TrapType[] Kinds, float Seconds) : MatchAttack(Icon)
{
    public override IEnumerable<string> DescriptionKeys => Kinds.Select(static kind => $"match_attack_{kind}");

    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        foreach (TrapType kind in Kinds)
        {
            TrapManager.Instance?.Send(kind);
            yield return Wait.Seconds(Seconds);
        }
    }
}

/// <summary>Two attacks, one directly after the other.</summary>
sealed record CombinedAttack(MatchAttack First, MatchAttack Second) : MatchAttack(First.Icon)
{
    public override IEnumerable<string> DescriptionKeys => First.DescriptionKeys.Concat(Second.DescriptionKeys);

    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        yield return First.Run(isEvolved, isUnprotected);
        yield return Second.Run(isEvolved, isUnprotected);
    }
}
