/*
 * Takes user properties and ignores them, so nothing set here can be read back. Many setters have
 * no parameter: their callers supply no value, and a body that reported one would have to read it
 * from the game's own state.
 */
namespace Vantorix.Game;

// What features report about the player as a user property.
public partial class AnalysticManager
{
    public void SetPropertieUser(string name, string value) { }
    public void SetLevelProperties() { }
    public void SetCrystalProperties() { }
    public void SetGoldProperties() { }
    public void SetCpProperties() { }
    public void SetPiecePropertie() { }
    public void SetVIPProperties() { }
    public void DaylastPlay() { }
    public void SetTryUserProperties() { }
    public void SetSkillLevelProperties() { }
    public void SetGoldTodayProperties() { }
    public void SetCrystalTodayProperties() { }
    public void SetStoneTodayProperties() { }
    public void SetCareVideoProperties() { }
    public void SetGameStateProperties(int step) { }
    public void SetPridictUserProperties(bool spendingUser) { }
    public void SetLimitPVPUserProperties(int totalMatches) { }
    public void SetDayTotalPlayPropertie(int day) { }
    /// <summary>
    /// The ships come as one long, not as a list, so the caller must encode them before the call.
    /// </summary>
    public void SetListSpaceShipProperties(long ownedShips) { }
    public void SetFacebookIdProperties(string id) { }
}
