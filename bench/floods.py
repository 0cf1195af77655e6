#!/usr/bin/env python3
"""Floods a server of its own on this machine, and prints what it takes and how long an honest reader waits.

    bench/floods.py build/tools/backend/rizidi-server

Each flood is bounded in requests and in time."""
import http.client, json, multiprocessing, socket, subprocess, sys, tempfile, threading, time

PORT, PATIENCE = 8799, 20  # seconds for each wave of requests
PHOTO = "A" * 119_000


def ask(method, path, value=None, token="", query="", timeout=60):
    line = http.client.HTTPConnection("127.0.0.1", PORT, timeout=timeout)
    where = path + (".json?auth=" + token + query if not path.startswith("/v1/") else "?key=k")
    line.request(method, where, None if value is None else json.dumps(value))
    answer = line.getresponse()
    body = answer.read()
    line.close()
    return answer.status, body


def player(nick):
    """An account with a nickname: its id and token."""
    mail = {"email": nick + "@example.org", "password": "secret of " + nick}
    found = json.loads(ask("POST", "/v1/accounts:signUp", mail)[1])
    uid, token = found["localId"], found["idToken"]
    ask("PUT", "/logins/" + nick, {"uid": uid}, token)
    ask("PUT", "/profiles/" + uid, {"name": nick}, token)
    return uid, token


def memory(server, kind):
    with open(f"/proc/{server.pid}/status") as status:
        return next(int(line.split()[1]) // 1024 for line in status if line.startswith(kind))


def read(paths, token, until, longest):
    while time.time() < until.value:
        for path, query in paths:
            began = time.time()
            try:
                ask("GET", path, token=token, query=query)
            except OSError:
                pass  # an answer that never comes counts with its time
            longest.value = max(longest.value, time.time() - began)
        time.sleep(0.02)


def many(threads, count, work):
    """Calls `work` with 0 to `count`, and answers how many of them the server took."""
    end, taken, numbers, lock = time.time() + PATIENCE, [], iter(range(count)), threading.Lock()

    def run():
        while time.time() < end:
            with lock:
                number = next(numbers, None)
            if number is None:
                return
            try:
                taken.append(work(number) == 200)
            except OSError:
                pass

    all = [threading.Thread(target=run) for _ in range(threads)]
    for thread in all: thread.start()
    for thread in all: thread.join()
    return sum(taken)


def hold(count, request):
    """Connections that ask, and take nothing of the answer."""
    lines = []
    for _ in range(count):
        line = socket.socket()
        line.setsockopt(socket.SOL_SOCKET, socket.SO_RCVBUF, 4096)
        line.settimeout(5)
        try:
            line.connect(("127.0.0.1", PORT))
            line.sendall(request)
            lines.append(line)
        except OSError:
            line.close()
    time.sleep(5)
    for line in lines: line.close()
    return len(lines)


def get(path, token):
    return f"GET {path}.json?auth={token} HTTP/1.1\r\n\r\n".encode()


def records(eve, bob):
    week = (int(time.time()) - 345600) // 604800
    places = [f"/leaderboard/{eve[0]}", f"/challenge/{week}/{eve[0]}", f"/requests/{bob[0]}/{eve[0]}"]
    for place in places:
        ask("PUT", place, {"name": "eve", "ownerUid": eve[0], "score": 1}, eve[1])
        ask("PUT", place, {"name": "eve", "score": 1}, eve[1])
        ask("PUT", place, {"name": "eve"}, eve[1])
    more = {"name": "eve", "ownerUid": eve[0], "score": 1}
    return many(12, 4800, lambda i: ask("PATCH", places[i % 3], {**more, f"x{i}": "x" * 3800}, eve[1])[0])


def packs(eve, bob):
    nobodies = [json.loads(ask("POST", "/v1/accounts:signUp", {})[1]) for _ in range(12)] + [
        {"localId": eve[0], "idToken": eve[1]}]
    artists = [{"nick": f"{i:03}" + "x" * 90, "price": 5} for i in range(480)]

    def publish(i):
        who = nobodies[i % 13]
        pack = {"name": f"p{i}", "author": "x", "ownerUid": who["localId"], "artists": artists}
        return ask("POST", "/publicPacks", pack, who["idToken"])[0]

    taken = 0
    for _ in range(2):  # an account speaks thirty times in half a minute
        taken += many(12, 325, publish)
        time.sleep(16)
    return taken


def rows(eve, bob):
    def write(i):
        return ask("PATCH", "/", {f"mkt/port/{eve[0]}/c{i}x{j}": 1 for j in range(100)}, eve[1])[0]
    return 100 * many(12, 2000, write)


def chunks(eve, bob):
    for i in range(1, 81):
        ask("PUT", f"/cloudSaveData/{eve[0]}/slot1/g1/c{i}", "A" * 520_000, eve[1])
    return hold(12, get(f"/cloudSaveData/{eve[0]}", eve[1]))


def photos(eve, bob):
    pair = "/dms/" + "_".join(sorted([eve[0], bob[0]]))
    for who in (eve, bob):
        for i in range(28):
            ask("POST", pair, {"uid": who[0], "text": "", "img": PHOTO}, who[1])
    return hold(250, get(pair, eve[1]))


def talks(eve, bob):
    pair = "/dms/" + "_".join(sorted([eve[0], bob[0]]))
    for who in (eve, bob):
        for i in range(28):
            ask("POST", pair, {"uid": who[0], "text": "", "img": PHOTO}, who[1])
    return many(250, 5000, lambda i: ask("GET", pair, token=eve[1])[0])


def lists(eve, bob):
    return many(12, 240, lambda i: 200 if ask("PUT", "/cloudSaveData/x", [{}] * 130_000)[0] < 500 else 0)


def passwords(eve, bob):
    def guess(i):
        mail = {"email": f"{i}" + "x" * 9000 + "@example.org", "password": "12345678"}
        return 200 if b"CREDENTIALS" in ask("POST", "/v1/accounts:signInWithPassword", mail)[1] else 0
    return many(32, 5000, guess)


def bodies(eve, bob):
    head = b"PUT /lobby.json HTTP/1.1\r\nContent-Length: 1048576\r\n\r\n"
    return hold(250, head + b"x" * 1_000_000)


def main():
    floods = {"records that others read": (records, "requests written"),
              "packs": (packs, "published"),
              "rows of a portfolio": (rows, "written"),
              "a whole save in the cloud": (chunks, "connections"),
              "a conversation full of photos": (photos, "connections"),
              "the same, read again and again": (talks, "answers"),
              "requests that never end": (bodies, "connections"),
              "empty lists without an account": (lists, "requests answered"),
              "passwords for nobody": (passwords, "tried")}
    print("| flood | taken | memory before, MB | at most | longest wait, s |\n|---|---:|---:|---:|---:|")
    for name, (flood, what) in floods.items():
        if len(sys.argv) > 2 and sys.argv[2] not in name:
            continue
        with tempfile.TemporaryDirectory() as folder:
            server = subprocess.Popen([sys.argv[1], "--port", str(PORT), "--file", folder + "/log"],
                                      stdin=subprocess.PIPE, stdout=subprocess.PIPE)
            server.stdout.readline()
            try:
                eve, bob = player("eve"), player("bob")
                week = (int(time.time()) - 345600) // 604800
                paths = [("/lobby", '&orderBy="$key"&limitToLast=60'), (f"/challenge/{week}", ""),
                         (f"/requests/{bob[0]}", ""), ("/leaderboard", '&orderBy="score"&limitToLast=50'),
                         ("/publicPacks", ""), ("/mkt/cos", ""), ("/dms/ann_" + bob[0], "")]
                before = memory(server, "VmRSS")
                until, longest = multiprocessing.Value("d", time.time() + 300), multiprocessing.Value("d", 0)
                reader = multiprocessing.Process(target=read, args=(paths, bob[1], until, longest))
                reader.start()
                taken = flood(eve, bob)
                until.value = time.time() + 2
                reader.join()
                print(f"| {name} | {taken} {what} | {before} | {memory(server, 'VmHWM')} | {longest.value:.2f} |",
                      flush=True)
            finally:
                server.stdin.write(b"quit\n")
                server.stdin.close()
                server.wait(60)


main()
