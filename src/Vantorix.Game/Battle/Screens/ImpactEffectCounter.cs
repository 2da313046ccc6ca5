using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Counts the active impact effects by type, so that heavy fire cannot flood the screen.</summary>
public static class ImpactEffectCounter
{
    static readonly Dictionary<ImpactType, int> ActiveCounts = [];
    static readonly Dictionary<ImpactType, int> MaxCounts = [];

    /// <summary>Resets the counters. The first call also reads their limits.</summary>
    public static void ResetCounts()
    {
        ActiveCounts.Clear();
        if (MaxCounts.Count == 0)
            ReadLimits();
    }

    static void ReadLimits()
    {
        if (Assets.ReadText("Tables/GameNumbers") is not { } text)
            return;
        using JsonDocument settings = JsonDocument.Parse(text);
        if (!settings.RootElement.TryGetProperty("maxImpactCount", out JsonElement limits))
            return;
        foreach (JsonProperty limit in limits.EnumerateObject())
            MaxCounts[Enum.Parse<ImpactType>(limit.Name)] = limit.Value.GetInt32();
    }

    public static bool IsAtLimit(ImpactType type) =>
        MaxCounts.TryGetValue(type, out int max) && ActiveCounts.GetValueOrDefault(type) >= max;

    public static void AddImpact(ImpactType type) => ActiveCounts[type] = ActiveCounts.GetValueOrDefault(type) + 1;

    public static void RemoveImpact(ImpactType type) =>
        ActiveCounts[type] = Math.Max(0, ActiveCounts.GetValueOrDefault(type) - 1);
}

/// <summary>Counts a pooled impact effect while it is active.</summary>
public class CountedImpactEffect : Component
{
    public ImpactType Type;

    protected override void OnEnable() => ImpactEffectCounter.AddImpact(Type);

    protected override void OnDisable() => ImpactEffectCounter.RemoveImpact(Type);
}
