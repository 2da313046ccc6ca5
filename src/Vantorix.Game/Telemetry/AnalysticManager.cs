namespace Vantorix.Game;

/// <summary>Through this the features report how players behave: one operation for each event.</summary>
[Unbuilt("the analytics events: every operation stands here and sends nothing yet")]
public partial class AnalysticManager : Singleton<AnalysticManager>
{
    public int GetTotalGoldSpend() => DecodeData.Get(GAMESTATE.TOTAL_GOLD_SPEND);
    public int GetTotalCrystalSpend() => DecodeData.Get(GAMESTATE.TOTAL_CRYSTAL_SPEND);
    public int GetUserValueIAP() => DecodeData.Get(GAMESTATE.USER_VALUE_IAP);
}
