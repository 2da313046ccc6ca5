namespace Vantorix.Game;

/// <summary>Lets the fires on a boss's wrecked parts burn low, so that what still fights can be seen.</summary>
public class MGDimBurnEffect : Component
{
    public float alpha = 0.35f;

    public void Dim()
    {
        foreach (MGBaseModule part in GetInParent<MGBossController>()?.childModules ?? [])
        {
            if (part.effectBurning.IsAlive())
                part.effectBurning.StartColor = part.effectBurning.StartColor.WithAlpha(alpha);
        }
    }
}
