/*
 * Draws one weapon from its number, reading the unlock state and level from the manager and the
 * equipped weapon from the ship's stats. The caller decides which weapon is chosen, so a weapon
 * can carry the equipped and the selection mark together.
 */
namespace Vantorix.Game;

/// <summary>A weapon in the list, with its level or a padlock.</summary>
public sealed class UniverseXWeaponButton : Component
{
    public Button Button = null!;
    public Image IconImage = null!;
    public Text LevelText = null!;
    public GameObject Padlock = null!;
    public GameObject EquippedMark = null!;
    public GameObject SelectionMark = null!;

    public void Show(int weapon, bool isChosen)
    {
        bool isOwned = UniverseXManager.Instance.Weapons.IsUnlocked(weapon);
        IconImage.Sprite = UniverseXSkillManager.GetWeaponCard(weapon).Icon;
        IconImage.Color = isOwned ? Color.White : new Color(0.35f, 0.4f, 0.5f);
        // A locked weapon gets an empty text, which also removes the level of a weapon shown here
        // before.
        LevelText.Value = isOwned ? Localize("universe_x_level", UniverseXManager.Instance.Weapons.Levels[weapon]) : "";
        Padlock.SetActive(!isOwned);
        EquippedMark.SetActive(weapon == (int)UniverseXShipStats.Instance.Weapon);
        SelectionMark.SetActive(isChosen);
    }
}
