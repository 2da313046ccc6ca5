/*
 * Draws one weapon slot. Show reads unlock state, level and equipped weapon afresh, so the slot
 * keeps its old look until Show is called again.
 */
namespace Vantorix.Game;

/// <summary>A weapon in the list, with its level or a padlock.</summary>
public sealed class UIUniverseXWeapon : Component
{
    public Button button = null!;
    public Image icon = null!;
    public Text level = null!;
    public GameObject padlock = null!;
    public GameObject equipped = null!;
    public GameObject select = null!;

    public void Show(int weapon, bool isChosen)
    {
        // Unlock flags count from 0, while the other lookups use the weapon number itself: weapon
        // 3 asks for flag 2 but reads WeaponLevels[3].
        bool isOwned = UniverseXManager.Instance.GetWeaponUnlock(weapon - 1);
        icon.Sprite = UniverseXCallSkill.CardOfWeapon(weapon).Icon;
        icon.Color = isOwned ? Color.White : new Color(0.35f, 0.4f, 0.5f);
        level.Value = isOwned ? Localize("unix_level", UniverseXManager.Instance.WeaponLevels[weapon]) : "";
        padlock.SetActive(!isOwned);
        equipped.SetActive(weapon == (int)ShipStatsManager.Instance.Weapon);
        select.SetActive(isChosen);
    }
}
