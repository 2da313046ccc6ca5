using System.Reflection;

namespace Vantorix.Server;

/// <summary>Finds the method that answers a request, by endpoint and kind of request.</summary>
public sealed class RequestHandlers
{
    /// <summary>Parses the request. This happens outside of a turn, as it can take long.</summary>
    public delegate Answer Handler(ReadOnlyMemory<byte> message);

    /// <summary>Lets the feature answer, and serialises the reply.</summary>
    public delegate byte[] Answer(Call call);

    readonly Dictionary<(string Door, int Kind), Handler> all = [];

    public static IEnumerable<Type> Groups =>
        typeof(RequestGroup)
            .Assembly.GetTypes()
            .Where(static t => t is { IsAbstract: false } && t.IsSubclassOf(typeof(RequestGroup)));

    public RequestHandlers(IServiceProvider services)
    {
        const BindingFlags OwnMethods = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        foreach (Type group in Groups)
        {
            object target = services.GetRequiredService(group);
            foreach (MethodInfo method in group.GetMethods(OwnMethods))
            {
                if (
                    method.GetParameters() is [{ ParameterType: var first }, { ParameterType: var request }]
                    && first == typeof(Call)
                )
                    Add(services, target, method, request);
            }
        }
    }

    public Handler? Find(string door, int kind) => all.GetValueOrDefault((door, kind));

    void Add(IServiceProvider services, object target, MethodInfo method, Type request)
    {
        (string, int) key = Activator.CreateInstance(request) switch
        {
            BaseRequest r => (ServerEndpoints.Game, (int)r.Type),
            ClanBaseRequest r => (ServerEndpoints.Clan, (int)r.Type),
            ReportBaseRequest r => (ServerEndpoints.Reports, (int)r.Type),
            _ => throw new InvalidOperationException($"{method} handles {request.Name}, which is not a request"),
        };
        DealExecutor deals = services.GetRequiredService<DealExecutor>();
        MethodInfo bind = typeof(RequestHandlers)
            .GetMethod(nameof(Bind), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(request, method.ReturnType);
        Handler handler = (Handler)bind.Invoke(null, [target, method, deals])!;
        if (!all.TryAdd(key, handler))
            throw new InvalidOperationException($"{request.Name} has more than one handler");
    }

    static Handler Bind<TRequest, TReply>(object target, MethodInfo method, DealExecutor deals)
        where TRequest : class
        where TReply : class, IReply
    {
        Func<Call, TRequest, TReply> answer = method.CreateDelegate<Func<Call, TRequest, TReply>>(target);
        return message =>
        {
            TRequest request = MessageFormat.Unpack<TRequest>(message);
            return call =>
            {
                byte[] Reply() => MessageFormat.Pack(answer(call, request));
                return request is ClanBaseRequest clanRequest ? deals.ExecuteOnce(call, clanRequest, Reply) : Reply();
            };
        };
    }
}
