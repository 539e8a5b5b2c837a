namespace Fernhollow.Foundation.Extensions;

/// <summary>Runs actions later or again and again, as routines that end with their host.</summary>
public static class BehaviourExtensions
{
    extension(SceneObject host)
    {
        public void CallAfterOneFrame(Action action) => host.CallAfterNFrames(action, 1);

        public void CallAfterOneFrame<T>(Action<T> action, T value) => host.CallAfterNFrames(action, value, 1);

        public void CallAfterOneFrame(Delegate callback, params object?[] args) => host.CallAfterNFrames(1, callback, args);

        public void CallAfterNFrames(Action action, int n) => host.StartRoutine(AfterFrames(n, action));

        public void CallAfterNFrames<T>(Action<T> action, T value, int n) => host.CallAfterNFrames(() => action(value), n);

        public void CallAfterNFrames(int n, Delegate callback, params object?[] args) =>
            host.CallAfterNFrames(() => callback.DynamicInvoke(args), n);

        public void CallAfterInstruction(Wait wait, Action action) => host.After(wait, action);

        public void CallAfterInstruction(Wait wait, Delegate callback, params object?[] args) =>
            host.After(wait, () => callback.DynamicInvoke(args));

        public void CallUntil(Func<bool> condition, Wait wait, Action action, bool callImmediately = false) =>
            host.StartRoutine(Until(condition, wait, action, callImmediately));

        public void CallUntil(Func<bool> condition, float seconds, Action action, bool callImmediately = false) =>
            host.CallUntil(condition, Wait.Seconds(seconds), action, callImmediately);

        public void CallRepeatedly(Wait wait, Action action, bool callImmediately = false) =>
            host.CallUntil(static () => false, wait, action, callImmediately);

        public void CallRepeatedly(float seconds, Action action, bool callImmediately = false) =>
            host.CallRepeatedly(Wait.Seconds(seconds), action, callImmediately);

        public void CallRepeatedlyRealtime(float seconds, Action action, bool callImmediately = false) =>
            host.CallRepeatedly(Wait.RealSeconds(seconds), action, callImmediately);
    }

    private static IEnumerator<Wait> AfterFrames(int frames, Action action)
    {
        for (var i = 0; i < frames; i++)
        {
            yield return Wait.Frame;
        }

        action();
    }

    private static IEnumerator<Wait> Until(Func<bool> condition, Wait wait, Action action, bool callImmediately)
    {
        if (!callImmediately)
        {
            yield return wait;
        }

        while (!condition())
        {
            action();
            var frame = Time.Frame;
            yield return wait;
            // A wait for something that already holds takes no time, and this loop would never give the frame back.
            if (Time.Frame == frame)
            {
                yield return Wait.Frame;
            }
        }
    }
}
