namespace Runtime.Physics;

/// <summary>Calls the listeners on an object, whatever they do to it and to each other.</summary>
static class Callbacks
{
    public static void Tell<TListener, TNews>(SceneObject target, Action<TListener, TNews> callback, TNews news) where TListener : class
    {
        if (target.IsLeaving) return;
        var pass = Pass<TListener>.Listeners;
        int start = pass.Count;
        target.GetOwn(pass);
        int end = pass.Count;
        for (int i = start; i < end; i++)
        {
            if (pass[i] is not Component { IsRunning: true, IsLeaving: false } component) continue;
            try { callback(pass[i], news); }
            catch (Exception exception) { Log.Exception(exception, component); }
        }
        pass.RemoveRange(start, end - start);
    }

    /// <summary>The listeners of the calls under way: an inner call uses the part behind its outer one.</summary>
    static class Pass<TListener>
    {
        public static readonly List<TListener> Listeners = [];
    }
}
