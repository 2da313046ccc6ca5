namespace Vantorix.Game;

/// <summary>
/// Events for services that tell which advert brought a player. There are none on a desktop, so the events are only
/// recorded with the others.
/// </summary>
public static class Attribution
{
    public static void Track(string name) => AnalyticsManager.Instance.RecordAttributionEvent(name, "af_quantity", 1);
}
