using static Vantorix.Game.StatusEffectType;

namespace Vantorix.Game;

/// <summary>
/// Name and colour of the reaction between two status effects, for cards and enemies. Freezing and wounds have none,
/// because freezing only stops the bleeding.
/// </summary>
public sealed record EffectReaction(StatusEffectType First, StatusEffectType Second, string TextKey, Color TextColor)
{
    static readonly EffectReaction[] All =
    [
        new(Burn, Zap, "unix_meet_overload", Color.FromHex("#FFE86A")),
        new(Burn, Freeze, "unix_meet_melt", Color.FromHex("#A8ECFF")),
        new(Burn, Wound, "unix_meet_blood", Color.FromHex("#FF7080")),
        new(Burn, Poison, "unix_meet_cloud", Color.FromHex("#9AF06A")),
        new(Freeze, Zap, "unix_meet_shatter", Color.FromHex("#7ADCFF")),
        new(Wound, Zap, "unix_meet_wound", Color.FromHex("#FFA0C0")),
        new(Wind, Burn, "unix_meet_fan", Color.FromHex("#FFB060")),
        new(Wind, Freeze, "unix_meet_fan", Color.FromHex("#C8F0E8")),
        new(Wind, Poison, "unix_meet_fan", Color.FromHex("#C0F0A0")),
    ];

    public string DisplayName => Localize(TextKey);

    /// <summary>One reaction for each name.</summary>
    public static IEnumerable<EffectReaction> NamedReactions => All.DistinctBy(static reaction => reaction.TextKey);

    public static EffectReaction? Find(StatusEffectType first, StatusEffectType second)
    {
        foreach (EffectReaction reaction in All)
        {
            bool isSame = reaction.First == first && reaction.Second == second;
            bool isReversed = reaction.First == second && reaction.Second == first;
            if (isSame || isReversed)
                return reaction;
        }
        return null;
    }

    /// <summary>Returns the first reaction between the status effects of two skills.</summary>
    public static EffectReaction? Find(UniverseXSkillData first, UniverseXSkillData second)
    {
        foreach (StatusEffectType firstEffect in first.StatusEffects)
        {
            foreach (StatusEffectType secondEffect in second.StatusEffects)
            {
                if (Find(firstEffect, secondEffect) is { } reaction)
                    return reaction;
            }
        }
        return null;
    }
}
