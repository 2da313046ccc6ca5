namespace Vantorix.Game;

public sealed record Formation(string Name, FormationGroup[] Groups)
{
    /// <summary>Number of enemies.</summary>
    public int Count => Groups.Sum(static group => group.Slots.Length);

    /// <summary>Returns the formation mirrored from left to right, named "-NAME".</summary>
    public Formation Mirror() => new("-" + Name, [.. Groups.Select(static group => group.Mirror())]);
}

/// <summary>Enemies that fly in one after another on the same path.</summary>
/// <param name="Delay">Seconds before the first enemy comes, so that it can wait for another group.</param>
/// <param name="Gap">Seconds between two enemies.</param>
/// <param name="Slots">The place of each enemy.</param>
public sealed record FormationGroup(string Path, bool IsMirrored, float Delay, float Gap, Vector2[] Slots)
{
    public FormationGroup Mirror() =>
        this with
        {
            IsMirrored = !IsMirrored,
            Slots = [.. Slots.Select(static slot => slot with { X = -slot.X })],
        };
}
