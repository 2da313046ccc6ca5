using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Counts the active impact effects by type, so that heavy fire cannot flood the screen.</summary>
public static class MGEffectManager
{
    static readonly Dictionary<ImpactType, int> impactCount = [];
    static readonly Dictionary<ImpactType, int> impactCountMax = [];

    /// <summary>Resets the counters. The first call also reads the limits from the battle settings.</summary>
    public static void Init()
    {
        impactCount.Clear();
        if (
            impactCountMax.Count > 0
            || GameManager.configGame is not { } settings
            || !settings.TryGetProperty("maxImpactCount", out JsonElement limits)
        )
            return;
        foreach (JsonProperty limit in limits.EnumerateObject())
            impactCountMax[Enum.Parse<ImpactType>(limit.Name)] = limit.Value.GetInt32();
    }

    public static bool isMaxImpactCount(ImpactType type) =>
        impactCountMax.TryGetValue(type, out int max) && impactCount.GetValueOrDefault(type) >= max;

    public static void AddImpact(ImpactType type) => impactCount[type] = impactCount.GetValueOrDefault(type) + 1;

    public static void RemoveImpact(ImpactType type) =>
        impactCount[type] = Math.Max(0, impactCount.GetValueOrDefault(type) - 1);

    public static void PlayShieldDisruptEffect(Vector2 position) =>
        GameManager.PlayOneShotExplosion("FxShieldDisrupt", position, false, 1);
}

/// <summary>Counts a pooled impact effect while it is active.</summary>
public class MGImpactEffect : Component
{
    public ImpactType iType;

    protected override void OnEnable() => MGEffectManager.AddImpact(iType);

    protected override void OnDisable() => MGEffectManager.RemoveImpact(iType);
}
