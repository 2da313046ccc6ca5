namespace Vantorix.Server;

/// <summary>Before all doors, whatever they lead to: no place comes in too often, or stands in too many at once.</summary>
static class Entrance
{
    public static void Open(WebApplication app)
    {
        Limits limits = app.Services.GetRequiredService<Limits>();
        app.Use(async (context, next) =>
        {
            Origin from = Origin.Of(context);
            if (from.IsHere)
            {
                await next(context);
                return;
            }
            try
            {
                if (limits.Open.Enter(from.Name) && limits.AllowPlace(from))
                    await next(context);
                else
                    context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            }
            finally
            {
                limits.Open.Leave(from.Name);
            }
        });
    }
}
