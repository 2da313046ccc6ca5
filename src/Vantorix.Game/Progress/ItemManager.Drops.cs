/*
 * Gives fixed answers for features marked as unbuilt: the queries return the same value for every
 * argument, and the setters have empty bodies, so calling them changes no progress.
 */
namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>
    /// While this returns false, CountSpentEnergy skips the quest of the energy event.
    /// </summary>
    [Unbuilt("mini events")]
    public static bool CheckMiniEvent(MiniEvent which) => false;

    /// <summary>The evolve stone that drops for a ship.</summary>
    [Unbuilt("evolve stones")]
    public static int GetTypeStoneDrop(int ship) => 1;

    /// <summary>Harder bosses pay more.</summary>
    [Unbuilt("boss medals")]
    public static int GetMedalByBoss(int boss, int difficult) => 0;

    [Unbuilt("boss medals")]
    public static void SetBossMedal(int value) { }

    [Unbuilt("drone tickets")]
    public static void SetTicketMiniship(int value, bool isCampaign, string? bindingToken, TransactionSource transaction) { }

    [Unbuilt("pieces")]
    public static void AddPiece(int value, PieceSource source, string? bindingToken, TransactionSource transaction) { }
}
