namespace Vantorix.Game;

/// <summary>Dims the fires on a boss's destroyed parts, so that the parts still fighting remain visible.</summary>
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
