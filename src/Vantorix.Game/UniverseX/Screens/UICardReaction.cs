namespace Vantorix.Game;

/// <summary>
/// A line on a card: a skill that the ship already has, and how its status effect reacts with that of the card.
/// </summary>
public sealed class UICardReaction : Component
{
    public Image icon = null!;
    public Text words = null!;

    public void Show(UniverseXSkill other, EffectReaction reaction)
    {
        GameObject.SetActive(true);
        icon.Sprite = other.CardData.Icon;
        words.Value = reaction.DisplayName;
        words.Color = reaction.Light;
        Transform.TweenScale(1, 0.3f).From(0.3f).Ease(Ease.OutBack).Unscaled();
    }
}
